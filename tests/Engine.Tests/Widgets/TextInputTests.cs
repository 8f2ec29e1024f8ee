/*
 * Drives text fields as a player would and checks their value, focus and caret. OpenFields builds
 * the window, Robot.Play runs scripted clicks and keys, and Input.Post adds what a script line
 * can't express, such as repeats, compositions or another keyboard layout. Posted events take
 * effect in the next frame, so Frames or another Robot.Play has to follow before the result is
 * read.
 */
namespace Kel.Engine.Tests;

public sealed class TextInputTests : WidgetTest
{
    private TextInput Field => At<TextInput>("A");

    [Theory]
    [InlineData("", "type 灯😀火|key Left|key Backspace|type x", "灯x火")]
    [InlineData("", "type abcd|key Shift+Left|key Shift+Left|key Control+X|key Home|key Control+V|key Delete", "cdb")]
    [InlineData("limit='3'", "type ab😀|type cd", "abc")]
    [InlineData("kind='Digits'", "type 1a２3-", "123")]
    [InlineData("kind='Digits' value='1'", "type 20", "20")]
    [InlineData("kind='Password'", "type b|key Control+A|key Control+X|key End|type c", "bc")]
    [InlineData("multiline='true'", "type a|key Shift+Enter|type b|key Up|type c", "ac\nb")]
    [InlineData("multiline='true'", "type a|key Enter|type b", "a\nb")]
    public void Editing(string attributes, string script, string value)
    {
        OpenFields(attributes);
        // Each part between bars is one robot step. Backspace removes both halves of the emoji at
        // once, and under a limit of 3 the emoji doesn't fit after "ab", since it counts as two,
        // but the later c does. The full-width ２ is stored as 2, a starting value is replaced by
        // the first typing, and a password can't be cut.
        Robot.Play(["click W/A", .. script.Split('|')]);
        Assert.Equal(value, Field.Value);
    }

    [Fact]
    public void Shortcuts_go_by_the_letter_of_the_players_layout()
    {
        OpenFields("");
        Robot.Play("click W/A", "type bonjour");
        // The key in the place of Q bears an A on this layout, so Control with it selects
        // everything and the z replaces the word.
        Input.Post(InputEvent.KeyDown(Key.Q, KeyModifiers.Control) with { Letter = Key.A });
        Robot.Play("type z");
        Assert.Equal("z", Field.Value);
    }

    [Fact]
    public void A_key_that_is_still_held_from_running_writes_nothing()
    {
        OpenFields("");
        Robot.Play("click W/A");
        (Key, string, bool)[] strokes = [(Key.W, "w", true), (Key.D, "d", false), (Key.D, "d", true), (Key.Enter, "", true)];
        foreach ((Key key, string text, bool isRepeat) in strokes)
        {
            Input.Post(InputEvent.KeyDown(key) with { IsRepeat = isRepeat });
            Input.Post(InputEvent.Typed(text));
        }

        Frames();
        Assert.Equal(("dd", Field), (Field.Value, TextInput.Focused));
    }

    [Fact]
    public void A_pasted_megabyte_is_cleaned_and_cut_and_the_caret_stays_in_the_field()
    {
        OpenFields("");
        Device.Clipboard = "a\0\r\n\ud800" + new string('灯', 1 << 20);
        Robot.Play("click W/A", "key Control+V");

        // The zero character and the lone surrogate are dropped, and the line break becomes one
        // space.
        Assert.StartsWith("a 灯", Field.Value);
        Assert.Equal(4096, Field.Value.Length);
        // The label holds just the part that fits: twelve characters of size 16 take 192 of the
        // 200 units, which puts the caret near 100 + 192 = 292.
        Assert.Equal((12, 16), (Field.Label!.Text.Length, Field.Label.Layout.Rules.FontSize));
        Assert.InRange(Input.TextCaret!.Value.Position.X, 280, 300);
    }

    [Fact]
    public void A_composition_is_shown_but_is_no_value_and_keeps_the_keys()
    {
        OpenFields("");
        Field.Submitted = () => Assert.Fail("Enter belongs to the input method");
        Robot.Play("click W/A", "type 一");
        Input.Post(InputEvent.Composing("deng", 4));
        // Both keys belong to the composition: Backspace leaves the 一 alone and Enter doesn't
        // submit.
        Robot.Play("key Backspace", "key Enter", "expect text W/A 一deng");
        Assert.Equal("一", Field.Value);

        Robot.Play("type 灯");
        Assert.Equal(("一灯", "一灯"), (Field.Value, Field.Label!.Text));
    }

    [Theory]
    [InlineData("deng", "tap 101 30", "x灯火")]
    [InlineData("deng", "tap 299 30", "灯火x")]
    [InlineData("yi'duan'hen'chang'de'pin'yin", "tap 101 30", "灯x火")]
    public void A_press_while_composing_lands_in_the_value(string composition, string press, string value)
    {
        OpenFields("");
        Robot.Play("click W/A", "type 灯火", "key Left");
        Input.Post(InputEvent.Composing(composition, composition.Length));
        Frames();
        // The left edge is the start of the value and the right edge its end. The long composition
        // is wider than the field, so the left edge shows a part of it, and the press lands where
        // it was being written, between the two characters.
        Robot.Play("wait 1", press);
        Input.Post(InputEvent.Typed("x"));
        Frames();
        Assert.Equal(value, Field.Value);
    }

    [Fact]
    public void The_focus_moves_by_tab_and_ends_on_enter_a_click_elsewhere_or_hiding()
    {
        OpenFields("placeholder='名字'");
        List<string> heard = [];
        Field.FocusLost = () => heard.Add("lost");
        At<TextInput>("B").Submitted = () => heard.Add(At<TextInput>("B").Value);

        Assert.Equal(Field, TextInput.Focused);
        // Tab passes over the hidden field between A and B.
        Robot.Play("expect text W/A 名字", "key Tab", "type b");
        Input.Post(InputEvent.KeyDown(Key.Enter));
        Frames();
        // The field has used up the Enter, so nothing else in that frame reacts to it.
        Assert.False(Input.WasPressed(Key.Enter));

        Robot.Play("click W/A", "tap 900 600", "click W/A");
        // A scale of zero counts as hidden and takes the focus away.
        Window.LocalScale = default;
        Frames();
        Assert.Equal(["lost", "b", "lost", "lost"], heard);
        Assert.False(Input.IsTyping);
    }

    [Fact]
    public void A_window_that_was_out_of_sight_has_its_caret_where_it_was()
    {
        OpenFields("");
        Robot.Play("click W/B", "type b");
        Window.LocalScale = default;
        Frames(2);
        Window.LocalScale = Vector3.One;
        Frames(2);
        // A is the field that has the focus in a new window, so B shows that the focus was
        // remembered.
        Assert.Equal(At<TextInput>("B"), TextInput.Focused);

        // Escape only lets go of what has been written, or the window would close with it.
        Input.Post(InputEvent.KeyDown(Key.Escape));
        Frames();
        Assert.Equal((false, null), (Input.WasPressed(Key.Escape), TextInput.Focused));
    }

    [Fact]
    public void Tab_in_the_only_field_stays_where_it_is()
    {
        Open("<Input name='A' box='100,0,200,60' label='Label'><Label name='Label'/></Input>");
        // If Tab focused the field afresh, its text would be selected and 火 would replace 灯.
        Robot.Play("type 灯", "key Tab", "type 火");
        Assert.Equal("灯火", Field.Value);
    }

    private void OpenFields(string attributes) => Open($"""
        <Input name='A' box='100,0,200,60' label='Label' {attributes}><Label name='Label' align='Left'/></Input>
        <Input hidden='true'/>
        <Input name='B' box='100,100,200,40' label='Label'><Label name='Label'/></Input>
        """);
}
