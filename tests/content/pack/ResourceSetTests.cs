/*
 * Builds small archives in memory and loads them with ResourceManager, to check what the lists
 * img.inf and seb.inf can say. Load packs both lists with the given files and returns the loaded
 * set, which the caller disposes of. The tests cover options and numbers, pictures for each
 * language, frames past the end, and damaged files.
 */
using content.pack;
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.ui;
using lumet.tarn.util;

namespace tests.pack;

/// <summary>Lists with all that they may say, from the packer's side to the game's.</summary>
public class ResourceSetTests
{
    private static readonly byte[] picture_ = Placeholder.Paint(20, 10, "A").ToPng();

    /// <summary>
    /// These switches are static, so they are set on each call and before the set is loaded. The
    /// lists are given as one string with a line for each entry.
    /// </summary>
    private static ResourceManager Load(string pictures, string animations, params (string Name, byte[] Data)[] files)
    {
        Platform.Host = new NullHost();
        Config.PRINT = false;
        ImageAtlasManager.GetInstance().SetEnable(false);
        var archive = new Archive();
        archive.Add("img.inf", pictures.Split('\n'));
        archive.Add("seb.inf", animations.Split('\n'));
        foreach ((string name, byte[] data) in files) archive.Add(name, data);
        var set = new ResourceManager();
        set.Load(archive.Write(), 3);
        return set;
    }

    /// <summary>
    /// A single key at frame 0, however many frames there are. The picture is named "0" so that
    /// int.Parse can turn its name into the number.
    /// </summary>
    private static byte[] Still(int frames = 1) => AnimationText.Read("still", $"frames {frames}\nlayer\n0 0 -8,-10 20x10 0,0").Write(int.Parse);

    [Fact]
    public void Every_option()
    {
        using ResourceManager set = Load("3\ta.png,@2,q-3\n1\ta.png,40x20,pt,24\na.png,a2\na.png,bi,q+7", "0\ta.seb\n2\ta.seb,u,v\n5\tb.seb",
            ("a.png", picture_), ("a.seb", Still()), ("b.seb", Still(4)));
        // Two lines name their places, 3 and 1. The two without a number fill the free ones from
        // the lowest: "a2" gets 0 and "bi,q+7" gets 2, so the set has 4 pictures without a gap.
        Assert.Equal(4, set.img.Length);
        Assert.All(set.img, image => Assert.Equal((20, 10), (image!.GetImage()!.Width, image.GetImage()!.Height)));
        Assert.Equal((2, -3), (set.img[3]!.ImageAtlasId, set.img[3]!.renderQueue_));
        // The size in the list changes only the standard size. The picture itself keeps its 20x10,
        // as checked above.
        Assert.Equal((40, 20), (set.img[1]!.standardWidth_, set.img[1]!.standardHeight_));
        Assert.Equal(7, set.img[2]!.renderQueue_);
        Assert.Equal((false, true), (set.seb[0].IsFlipHorizontal(), set.seb[2].IsFlipHorizontal()));
        // Number 1 isn't in the list, and its place holds the shared empty animation instead of
        // null.
        Assert.Same(Seb.Empty, set.seb[1]);
        Assert.Equal(4, set.seb[5].Length);
        // A file listed under two numbers becomes two animations, each of which counts its own frames.
        Assert.NotSame(set.seb[0], set.seb[2]);
    }

    /// <summary>A picture with words on it may lie in the archive once for each language.</summary>
    [Fact]
    public void Languages_have_their_own_pictures()
    {
        // The width tells which file was taken. The own folder's a.png wins with 30, while b.png
        // stays at 20 because its wide version lies in a folder for another language.
        string own = Language.GetFolder(), other = Array.Find(Language.FOLDERS, folder => folder != own)!;
        byte[] wide = Placeholder.Paint(30, 10, "B").ToPng();
        using ResourceManager set = Load("0\ta.png\n1\tb.png", "0\ta.seb",
            ("a.png", picture_), (own + "/a.png", wide), ("b.png", picture_), (other + "/b.png", wide), ("a.seb", Still()));
        Assert.Equal((30, 20), (set.img[0]!.Width, set.img[1]!.Width));
    }

    [Fact]
    public void Frames_go_round_with_their_places()
    {
        using ResourceManager set = Load("0\ta.png", "0\ta.seb",
            ("a.png", picture_), ("a.seb", AnimationText.Read("a", "frames 2\nlayer\n0 0 0,0 20x10 0,0\n1 0 4,0 10x10 0,0").Write(int.Parse)));
        // Frames 2 and 3 lie past the end of an animation of 2 and must give the places of 0 and
        // 1.
        for (int frame = 0; frame < 4; frame++)
            Assert.Equal(set.GetSebAnchorPosition(0, 0, 0, frame % 2, Graphics.ANCHOR_RIGHT), set.GetSebAnchorPosition(0, 0, 0, frame, Graphics.ANCHOR_RIGHT));
        // Frame 3 counts as frame 1, whose cell starts at 4 and is 10 wide. Its right edge, 14,
        // has to move back to the anchor, hence -14.
        Assert.Equal([-14, 0], set.GetSebAnchorPosition(0, 0, 0, 3, Graphics.ANCHOR_RIGHT));
    }

    [Fact]
    public void Damaged_files_leave_their_place_empty()
    {
        using ResourceManager set = Load("0\ta.png\n1\tcut.png\n2\tnone.png", "0\tcut.seb\n1\tnone.seb\n2\ta.seb",
            ("a.png", picture_), ("cut.png", picture_[..20]), ("cut.seb", Still()[..9]), ("a.seb", Still()));
        // Both a cut file and a missing one leave null here, and loading goes on. Animations get
        // one of length 0 instead, and the whole a.seb behind the two bad ones still loads.
        Assert.Equal((true, false, false), (set.img[0] != null, set.img[1] != null, set.img[2] != null));
        Assert.Equal((false, false, true), (set.seb[0].Length > 0, set.seb[1].Length > 0, set.seb[2].Length > 0));
    }
}
