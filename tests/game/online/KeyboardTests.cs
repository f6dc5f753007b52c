/*
 * Opens the keyboard form over a running game, types through the host's script of input events and
 * checks what the form holds once it has closed.
 */
using lumet.tarn.panel;
using system.form;

namespace tests.online;

public class KeyboardTests
{
    [Theory]
    [InlineData(KeyCode.Return, "Hello", true)]
    [InlineData(KeyCode.Escape, "Hi", false)]
    public void A_line_of_text_is_asked_for(KeyCode end, string result, bool isChange)
    {
        using var game = new GameRun();
        game.Step(5);
        var question = KeyboardForm.MakeKeyboardForm(3, "What?", "Hi", 12);
        form.FormManager.GetInstance().Push(question);
        Assert.True(game.Await(FepPanel.IsOpen));
        // Both rows type the same text, so the key that ends the input alone decides between
        // "Hello" and "Hi".
        game.Host.Script.Enqueue([new(InputKind.Text, Text: "Hello")]);
        game.Host.Script.Enqueue([new(InputKind.KeyDown, (int)end)]);
        game.Host.Script.Enqueue([new(InputKind.KeyUp, (int)end)]);
        Assert.True(game.Await(() => !question.CheckUsable()));
        // Return takes what was typed, Escape leaves what stood there.
        Assert.Equal((3, result, isChange), (question.inputID_, question.resultText_?.TrimEnd('\b'), question.isChange_));
    }
}
