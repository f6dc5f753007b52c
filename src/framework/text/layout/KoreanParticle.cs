/*
 * Looks up a pair of forms by its number and returns the one that fits the letter before.
 */
namespace lumet.tarn.ui;

/// <summary>Korean particles change after a syllable that ends with a consonant.</summary>
public static class KoreanParticle
{
    private static readonly (string Closed, string Open)[] particles_ = [("은", "는"), ("이", "가"), ("을", "를"), ("으로", "로"), ("과", "와")];

    public static string Get(char before, int particle)
    {
        if (particle < 0 || particle >= particles_.Length) return "";
        // Syllables come in groups of 28 whose first has no final consonant: 가 gives 0, 각 gives 1.
        bool closed = before is >= '가' and <= '힣' ? (before - '가') % 28 != 0 : before is not ('2' or '4' or '5' or '9');
        return closed ? particles_[particle].Closed : particles_[particle].Open;
    }
}
