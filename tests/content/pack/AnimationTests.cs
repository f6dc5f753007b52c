/*
 * Checks the way of an animation from its text through the packed bytes to Seb, which plays it.
 * AnimationText.Read turns text into an Animation, Write turns that into bytes with the help of a
 * function from picture names to numbers, and the tests ask Seb for the sprites and depths. Other
 * tests build an Animation from cells in code, or feed faulty text and compare the whole message.
 */
using content.pack;
using lumet.tarn.ui;
using painter;

namespace tests.pack;

public class AnimationTests
{
    /// <summary>
    /// The order of the words and the line break at the end count, because the first test expects
    /// exactly this text back from the writer. The first layer has no keys at 1 and 2 and the
    /// second none at 1, so frames between keys get tested too.
    /// </summary>
    private const string Walk = """
        frames 4
        layer
        0 box -6,-2 12x3 alpha #80000000
        3 box -6,-2 12x3 alpha #80000000
        layer
        0 sheet -8,-16 16x16 0,0
        2 sheet -8,-16 16x16 16,0 mirror upside
        3 sheet -8,-16 16x16 16,0 add #40FFFFFF

        """;

    [Fact]
    public void Texts_stay_the_same() => Assert.Equal(Walk, AnimationText.Write(AnimationText.Read("walk", Walk)));

    [Fact]
    public void The_game_reads_what_is_written()
    {
        // Throwing for other names proves that "box" is never looked up as a picture.
        var seb = new Seb(AnimationText.Read("walk", Walk).Write(name => name == "sheet" ? 7 : throw new ArgumentException(name)));
        Assert.Equal((4, 2), (seb.Length, seb.GetLayersNum()));
        // Frame 1 has no key of its own and lies between equal keys at 0 and 3, yet the sprite
        // carries the asked frame 1 in front. The last two numbers are the blending, 1 for alpha,
        // and the colour: #80000000 as a signed number is int.MinValue.
        Assert.Equal([1, Seb.TEXID_FRECT, 0, 0, 12, 3, -6, -2, 0, 0, 1, int.MinValue], seb.GetSprite(1, 0)!);
        Assert.Equal([0, 7, 0, 0, 16, 16, -8, -16, 0, 0], seb.GetSprite(0, 1)!.Take(Seb.SP_BLEND));
        Assert.Equal([2, 7, 16, 0, 16, 16, -8, -16, 1, 1], seb.GetSprite(2, 1)!.Take(Seb.SP_BLEND));
        Assert.Equal([2, 0x40FFFFFF], seb.GetSprite(3, 1)!.Skip(Seb.SP_BLEND));
    }

    /// <summary>What holds still needs a key at both ends, or the game lets it slide.</summary>
    [Fact]
    public void Layers_from_frames()
    {
        Key here = new(0, "0", 1, 2, 3, 4), there = here with { X = 9 };
        // The run of "here" covers frames 0 to 2 and gets keys at 0 and 2, while frame 1 needs
        // none. "there" gets 3 and 4, and the null cell becomes a key with Nothing at 5.
        Animation animation = new Animation(6).Add([here, here, here, there, there, null]);
        Assert.Equal([(0, "0", 1), (2, "0", 1), (3, "0", 9), (4, "0", 9), (5, Animation.Nothing, 0)],
            animation.Layers[0].Select(key => (key.Frame, key.Picture, key.X)));
        var seb = new Seb(animation.Write(_ => 0));
        // Without the key at 2, X would move from 1 towards 9 on its way from frame 0 to 3.
        Assert.Equal([1, 1, 1, 9, 9], Enumerable.Range(0, 5).Select(frame => seb.GetSprite(frame, 0)![Seb.SP_TRANS_X]));
    }

    /// <summary>An invisible cell between layers puts those after it at the depth it names.</summary>
    [Fact]
    public void Depths()
    {
        Animation animation = new Animation(1).Add([new Key(0, "0", 1, 2, 10, 8)]).Add([new Key(0, "-9", 4, 6, 5, 20)]).Add([new Key(0, "0", -3, 0, 4, 6)]);
        var seb = new Seb(animation.Write(int.Parse));
        // The hidden middle layer belongs to no group, so the groups start at layers 0 and 2. The
        // first depth is the given one times the scale, 5 * 2 = 10. The second fits the hidden
        // cell's height times the scale, 20 * 2 = 40.
        Assert.Equal([(0, 1, 10), (2, 1, 40)], Ask(2, 5));
        Assert.Equal([(0, 1, 18), (2, 1, 60)], Ask(3, 6));
        DepthInfo last = seb.GetDepthInfo(0, 1)![1];
        // This fits the middle of the hidden cell's lowest row: 4 + 5 / 2 = 6 and 6 + 20 - 1 = 25.
        Assert.Equal((6, 25), (last.x, last.y));
        Assert.Equal([-3, 0, 4, 6], last.GetBoundingRect(0, 0));
        Assert.Null(seb.GetDepthInfo(1, 1));

        IEnumerable<(int, int, int)> Ask(int scale, int depth) => seb.GetDepthInfo(0, scale, depth)!.Select(group => (group.start, group.length, group.depth));
    }

    [Fact]
    public void Depth_lines()
    {
        var group = new DepthInfo(Seb.Empty);
        // The cell is 10x4 at 2,3. Only the heights are multiplied by the second argument: 3 * 2 =
        // 6 and (3 + 4) * 2 = 14, while x runs from 2 to 2 + 10 = 12.
        group.CreateDepthLines([0, Seb.TEXID_HIDELINE, 0, 0, 10, 4, 2, 3, 0, 0, 0, 0], 2);
        Assert.Equal([2, 6, 12, 14], group.depthLines);
    }

    /// <summary>
    /// Lines count from 1, and the "frames" line is among them.
    /// </summary>
    [Theory]
    [InlineData("layer", "walk:1: \"frames\" and their number come first.")]
    [InlineData("frames 2\n0 box 0,0 1x1", "walk:2: \"layer\" is missing.")]
    [InlineData("frames 2\nlayer\n0 sheet 0,0 1x1", "walk:3: The place in the picture is missing.")]
    [InlineData("frames 2\nlayer\n0 box 0;0 1x1", "walk:3: \"0;0\" isn't a pair with \",\".")]
    public void Faults_name_their_line(string text, string fault) =>
        Assert.Equal(fault, Assert.Throws<ContentException>(() => AnimationText.Read("walk", text)).Message);

    /// <summary>
    /// These texts are well formed, so the messages name frames and not lines. With 2 frames the
    /// last key may stand at 1. The cut of 16 from 8 would reach 24 in a picture 20 wide.
    /// </summary>
    [Theory]
    [InlineData("frames 2\nlayer\n2 box 0,0 1x1", "walk has a key 2 after its last frame.")]
    [InlineData("frames 2\nlayer\n1 box 0,0 1x1\n0 box 0,0 1x1", "walk has key 0 behind key 1.")]
    [InlineData("frames 2\nlayer\n0 sheet 0,0 16x16 8,0", "walk cuts 16x16 at 8,0 from \"sheet\" of 20x16 in frame 0.")]
    public void Rules_of_the_game(string text, string fault) =>
        Assert.Equal(fault, Assert.Throws<ContentException>(() => AnimationRules.Check("walk", AnimationText.Read("walk", text), _ => (20, 16))).Message);
}
