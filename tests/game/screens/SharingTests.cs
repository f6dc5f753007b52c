using lumet.tarn.native;

namespace tests.screens;

public sealed class SharingTests : IDisposable
{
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
        Assert.True(run.Await(() => AppData.GetInstance().frmBoot_!.State == BootForm.STATE_MENU), run.Errors);
        LumetPlugin.PictureFolder = folder_;
        bool ended = false;
        SNSShareUtil.ShareScreenshot2("one<br>two", "https://example.org", () => ended = true);
        run.Step(3);
        Assert.EndsWith("_share_screenshot.png", Assert.Single(Directory.GetFiles(folder_)));
        Assert.Equal(("one\ntwo\thttps://example.org", true), (run.Host.Device.Clipboard, ended));

        // A file where the folder should be: the player is told.
        LumetPlugin.PictureFolder = Directory.GetFiles(folder_)[0];
        SNSShareUtil.ShareScreenshot2("three", null, null);
        run.Step(3);
        Assert.StartsWith("The picture couldn't", LumetPlugin.Toast);
        Assert.StartsWith("one", run.Host.Device.Clipboard);
    }
}
