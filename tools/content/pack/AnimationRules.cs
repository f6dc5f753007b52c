/*
 * Checks the keys of an animation layer by layer and throws a ContentException at the first fault.
 * The same animation is returned, so a call can be wrapped around the place that makes it.
 */
using painter;

namespace content.pack;

/// <summary>Tests whether the game can play an animation.</summary>
internal static class AnimationRules
{
    private const int LongestAnimation = 10000;

    /// <param name="size">gives the size of a picture, or null when it isn't known</param>
    public static Animation Check(string name, Animation animation, Func<string, (int Width, int Height)?> size)
    {
        Need(animation.Frames is > 0 and < LongestAnimation, "has no frames, or too many");
        foreach (List<Key> layer in animation.Layers)
        {
            // Starts afresh for each layer at -1, so that a first key at frame 0 passes and a
            // negative one fails. Two keys in one layer can't share a frame.
            int last = -1;
            foreach (Key key in layer)
            {
                Need(key.Frame > last, $"has key {key.Frame} behind key {last}");
                Need(key.Frame < animation.Frames, $"has a key {key.Frame} after its last frame");
                last = key.Frame;
                if (key.Picture is Animation.Nothing or Animation.Line) continue;
                Need(key.W > 0 && key.H > 0, $"has an empty cell in frame {key.Frame}");
                // Shapes have no picture to cut from, and a picture of unknown size passes
                // untested.
                if (key.Picture is Animation.Box or Animation.Outline || size(key.Picture) is not { } picture) continue;
                // A cell may touch the edge: 16 wide at 48 fits a picture 64 wide, at 49 it
                // doesn't.
                Need(key.U >= 0 && key.V >= 0 && key.U + key.W <= picture.Width && key.V + key.H <= picture.Height,
                    $"cuts {key.W}x{key.H} at {key.U},{key.V} from \"{key.Picture}\" of {picture.Width}x{picture.Height} in frame {key.Frame}");
            }
        }
        return animation;

        void Need(bool holds, string fault)
        {
            if (!holds) throw new ContentException($"{name} {fault}.");
        }
    }
}
