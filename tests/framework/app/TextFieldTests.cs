/*
 * Drives a TextField with the input events a host would send and checks its text, caret, selection
 * and composition. Type sends finished text and Press sends keys, while Refused counts the times
 * input didn't fit. The field starts with the eight letters of Old Mill, a limit of twelve and the
 * caret at the end.
 */
using lumet.host;
using lumet.tarn.ui;

namespace tests.app;

public class TextFieldTests
{
    private readonly TextField field_;
    private int refusals_;

    public TextFieldTests()
    {
        Platform.Host = new NullHost();
        field_ = new TextField("Old Mill", 12) { Refused = () => refusals_++ };
    }

    private void Type(string text) => field_.Handle(new InputEvent(InputKind.Text, Text: text));

    /// <summary>All held together, the last one pressed and released.</summary>
    private void Press(params KeyCode[] keys)
    {
        // Modifiers have to be listed first, as they must be down before the key they change. The
        // second loop lets go of them, so nothing is held at the next Press.
        foreach (KeyCode key in keys) field_.Handle(new InputEvent(InputKind.KeyDown, (int)key));
        foreach (KeyCode key in keys) field_.Handle(new InputEvent(InputKind.KeyUp, (int)key));
    }

    [Fact]
    public void Letters_take_the_place_of_what_is_selected_up_to_the_limit()
    {
        field_.SelectAll();
        Type("Hill");
        Assert.Equal(("Hill", 0), (field_.Text, refusals_));
        // The line break is dropped, then Hilltop leaves room for five more letters, and cutting
        // off the rest counts as one refusal.
        Type("top\nMeadow Farm");
        Assert.Equal(("HilltopMeado", 1), (field_.Text, refusals_));
        // A letter of two halves needs room for both.
        Press(KeyCode.Backspace);
        Type("\U0001F33B");
        Assert.Equal("HilltopMead", field_.Text);
        Press(KeyCode.Backspace);
        Type("\U0001F33B");
        // The caret steps from 12 to 10, over both halves at once, and Delete likewise removes the
        // pair.
        Press(KeyCode.LeftArrow);
        Assert.Equal(10, field_.Caret);
        Press(KeyCode.Delete);
        Assert.Equal("HilltopMea", field_.Text);
    }

    [Fact]
    public void Words_can_be_jumped_over_cut_out_and_put_in_again()
    {
        // Going back one word from the end, at 8, with shift held selects Mill, from 4 to 8.
        Press(KeyCode.LeftShift, KeyCode.LeftControl, KeyCode.LeftArrow);
        Assert.Equal((4, 8), (field_.SelectionStart, field_.SelectionEnd));
        Press(KeyCode.LeftControl, KeyCode.X);
        Assert.Equal("Old ", field_.Text);
        Press(KeyCode.Home);
        Press(KeyCode.RightControl, KeyCode.V);
        Assert.Equal("MillOld ", field_.Text);
        Press(KeyCode.LeftControl, KeyCode.A);
        // Without shift an arrow goes to the selection's edge.
        Press(KeyCode.LeftArrow);
        Assert.Equal((0, 0), (field_.Caret, field_.SelectionEnd));
    }

    [Fact]
    public void A_composition_stays_apart_until_it_is_handed_over()
    {
        field_.MoveTo(0, extends: false);
        field_.Handle(new InputEvent(InputKind.Composition, 1, Text: "にほ"));
        // While a word is being composed, the keys belong to the input method.
        Press(KeyCode.Backspace);
        Assert.Equal(("Old Mill", "にほ", 1), (field_.Text, field_.Composition, field_.CompositionCaret));
        // Finished text replaces the composition and goes in at the caret, which was moved to 0.
        Type("日本");
        Assert.Equal(("日本Old Mill", ""), (field_.Text, field_.Composition));
    }
}
