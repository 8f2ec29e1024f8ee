namespace Kel.Engine;

/// <summary>
/// Does in the background what the first window with a list, a tab or a bar would otherwise wait for.
/// </summary>
internal static class WidgetWarmUp
{
    // The runtime compiles a property's setter for reflection when that is used for the second time.
    private const string UsualElements = """
        <Window><Node repeat="3" screen="top" hidden="true" active="false">
          <Scroll direction="Vertical" bar="../ScrollBar" softness="0,8"><Grid cell="9,9" columns="2" /><Table padding="0,8" /></Scroll>
          <ScrollBar thumb="Box"><Box alpha="1" depth="1" grey="false" flip="None" tiled="false" fillKind="None" fillAmount="1" /></ScrollBar>
          <Toggle mark="." offMark="." group="1" startsOn="true" inset="0" />
          <Progress foreground="Box" value="1"><Box /></Progress>
          <Picture round="true"><Add class="Anchor" target="." side="Right" offset="1,1" /></Picture>
          <Label effect="None" effectColor="000000" effectDistance="1,1" gradient="000000,000000" spacing="0" lineSpacing="0" maxLines="1" />
        </Node></Window>
        """;

    private static readonly Type[] Families =
    [
        typeof(Area), typeof(LayoutComponent), typeof(Slider), typeof(Toggle), typeof(Tween),
        typeof(SpriteShapes), typeof(LabelPainter), typeof(WidgetBounds), typeof(TextLayout), typeof(StyledText), typeof(QuadList),
        typeof(SceneObject), typeof(HitArea), typeof(WidgetOrder), typeof(Pivots),
        typeof(Color), typeof(Material), typeof(DrawCall), typeof(DrawOrder),
    ];

    private static Task? _running;

    public static Task Start() =>
        _running ??= Task.WhenAll(Atlases.Preload(), Task.Run(Fonts.Preload), Task.Run(Compile));

    private static void Compile()
    {
        TemplateDocument usual = new TemplateLibrary([("Usual.xml", UsualElements)]).Expand("Usual");
        TemplateBuilder.BuildAndLog(usual, new TemplateContext(_ => null, _ => null, _ => false));
        Precompiler.Compile(typeof(Area).Assembly.GetTypes().Where(type => Families.Any(type.IsAssignableTo)));
    }
}
