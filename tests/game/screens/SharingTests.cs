using lumet.tarn.native;

namespace tests.screens;

public sealed class SharingTests : IDisposable
{
    /// <summary>The screen draws itself anew before its picture is taken.</summary>
    private const int Frames = 12;

    private readonly string before_ = LumetPlugin.PictureFolder, folder_ = Directory.CreateTempSubdirectory("velmoria").FullName;

    public void Dispose()
    {
        LumetPlugin.PictureFolder = before_;
        Directory.Delete(folder_, recursive: true);
    }

    [Fact]
    public void A_picture_lies_in_its_folder_and_the_text_on_the_clipboard()
    {
        using GameRun run = new GameRun().Expects<IOException>();
        run.AwaitTitle();
        LumetPlugin.PictureFolder = folder_;
        bool ended = false;
        SNSShareUtil.ShareScreenshot2("one<br>two", "https://example.org", () => ended = true);
        run.Step(Frames);
        Assert.EndsWith("_share_screenshot.png", Assert.Single(Directory.GetFiles(folder_)));
        Assert.Equal(("one\ntwo\thttps://example.org", true), (run.Host.Device.Clipboard, ended));

        // A file where the folder should be: the player is told.
        LumetPlugin.PictureFolder = Directory.GetFiles(folder_)[0];
        SNSShareUtil.ShareScreenshot2("three", null, null);
        run.Step(Frames);
        Assert.StartsWith("The picture couldn't", LumetPlugin.Toast);
        // When a picture can't be saved, the text that goes with it isn't put on the clipboard.
        Assert.StartsWith("one", run.Host.Device.Clipboard);
    }

    /// <summary>Whatever shape it has, and without what lies over the map.</summary>
    [Fact]
    public void A_picture_of_the_town_is_as_large_as_the_window()
    {
        using Realm realm = new Realm(0).Calm();
        GameRun run = realm.Run;
        run.Host.Resize(1000, 620);
        LumetPlugin.PictureFolder = folder_;
        var keys = new KeyHands(run);
        run.Step();
        const string buttons = "shortcut-buttons-sheet.png";
        Assert.Contains(buttons, realm.ReadPictures());
        keys.Press(KeyCode.F12);
        // F12 takes a picture of the town: the map waits for the press that does it.
        Assert.Equal(GameForm.STATE_CAPTURE, AppData.GetInstance().frmGame.state_);
        // A picture of the town shows no buttons.
        Assert.DoesNotContain(buttons, realm.ReadPictures());
        // For its picture the town fills the window.
        Assert.Equal(GameView.GetInstance().FullHeight, GameView.GetInstance().GetGameHeight());
        run.Step(GameRun.Look);
        keys.Press(KeyCode.Return);
        // Return takes the picture, and leads back to the map.
        Assert.True(run.Await(() => AppData.GetInstance().frmGame.state_ == GameForm.STATE_MAIN));
        // F12 saves a picture of the town in the folder for pictures.
        byte[] png = File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder_)));
        // The picture of the town is as large as the window.
        Assert.Equal((1000, 620), (png[18] << 8 | png[19], png[22] << 8 | png[23]));
        // The player hears of the picture, and life goes on.
        Assert.Equal((true, false), (game.ui.Toast.IsShown, Worlds.Instance.Main.systemManager.isPause));
    }

    [Fact]
    public void The_game_is_laid_out_in_the_shape_of_its_picture()
    {
        using GameRun run = new GameRun().AwaitTitle();
        LumetPlugin.PictureFolder = folder_;
        var forms = FormManager.GetInstance();
        int height = Canvas.GetInstance().GetHeight();
        forms.Capture(null, ["480:640,_low", "480:4000,_high", "480:100,_flat"], null);
        run.Step(Frames / 2);
        Assert.Equal(640, GameView.GetInstance().GetHeight() * 480 / Canvas.GetInstance().GetWidth());
        run.Step(3 * Frames);
        Assert.Equal(3, Directory.GetFiles(folder_).Length);
        // Once pictures of other shapes have been saved, the game has its own shape again, and goes on.
        Assert.Equal((height, height, false), (Canvas.GetInstance().GetHeight(), GameView.GetInstance().GetHeight(), forms.IsPause()));
    }
}
