namespace Kel;

/// <summary>
/// A page of controls, each tied to one setting. There is nothing to confirm: a change is made and kept at once.
/// </summary>
public abstract class SettingsPage : UIController
{
    protected const float Dimmed = 0.45f;

    private readonly List<Action> _drawers = [];

    protected static SystemSetting Setting => LocalSetting.SysSetting;

    /// <summary>Makes every control show its setting.</summary>
    public virtual void Draw()
    {
        foreach (Action draw in _drawers) draw();
    }

    protected virtual void Keep() => LocalSetting.Save();

    protected void BindToggle(string path, Func<bool> read, Action<bool> write)
    {
        Toggle toggle = Find<Toggle>(path);
        toggle.Changed = on => Change(() => write(on));
        _drawers.Add(() => toggle.SetSilently(read()));
    }

    /// <summary>
    /// Ties a <c>SettingSlider</c> to a whole number; it is dimmed while the setting that it refines is off.
    /// </summary>
    protected void BindSlider(string path, (int Least, int Most) range, Func<int> read, Action<int> write, Func<bool>? matters = null)
    {
        Widget row = Find<Widget>(path);
        Slider slider = Find<Slider>($"{path}/Slider");
        Label number = Find<Label>($"{path}/Value");
        string unit = number.Text;
        int span = range.Most - range.Least;
        slider.Steps = span + 1;
        slider.Changed = share => Change(() => write(range.Least + (int)MathF.Round(share * span)));
        _drawers.Add(() =>
        {
            slider.Value = (float)(read() - range.Least) / span;
            number.Text = $"{read()}{unit}";
            row.Alpha = matters?.Invoke() == false ? Dimmed : 1;
        });
    }

    protected void Change(Action write)
    {
        write();
        Keep();
        Draw();
    }
}
