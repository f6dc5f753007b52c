using game;

namespace tests.screens;

public class PopupSystemTests
{
    [Fact]
    public void Messages_stand_upon_one_another_until_they_have_been_read()
    {
        using var run = new GameRun();
        var popups = PopupSystem.GetInstance();
        popups.Init();
        Assert.Equal(0, popups.CreatePopup(Popup.Type.Assist, 28, "one\ntwo\nthree"));
        // A message that stands there already isn't said once more.
        Assert.Equal(-1, popups.CreatePopup(Popup.Type.Assist, 28, "one"));
        // Another message stands upon the first.
        Assert.Equal(1, popups.CreatePopup(Popup.Type.Customer, 0, "stay", infinitely: true));
        for (int i = 0; i < 228; i++) popups.Update();
        // A message can be read for a while, and then goes.
        Assert.Equal(2, popups.GetPopupsNum());
        popups.Update();
        Assert.Equal(1, popups.GetPopupsNum());
        for (int i = 0; i < 500; i++) popups.Update();
        var stream = new ByteArrayOutputStream();
        popups.Serialize(stream);
        popups.Deserialize(new ByteArrayInputStream(stream.ToByteArray()));
        // A message that is to stay is there in the next game, too, until it's taken away.
        Assert.Equal(1, popups.GetPopupsNum());
        popups.RemoveAllInfinityPopups();
        Assert.Equal(0, popups.GetPopupsNum());
    }

    [Fact]
    public void Bars_fit_into_their_graph()
    {
        var graph = new BarGraph([5, -20, 0]);
        Assert.Equal([13, 13, 0], new[] { 5, -20, 0 }.Select(graph.ConvertValueToBarHeight));
    }
}
