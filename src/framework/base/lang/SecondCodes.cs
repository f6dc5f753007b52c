using System.Text;

namespace java.lang;

/// <summary>
/// Handles the codes that the Shift_JIS decoder doesn't know. Nine of these are second codes of known characters; any other becomes U+0000.
/// </summary>
internal sealed class SecondCodes : DecoderFallback
{
    private static readonly Dictionary<int, char> characters_ = new()
    {
        [0x8790] = '≒',
        [0x8791] = '≡',
        [0x8792] = '∫',
        [0x8795] = '√',
        [0x8796] = '⊥',
        [0x8797] = '∠',
        [0x879A] = '∵',
        [0x879B] = '∩',
        [0x879C] = '∪',
    };

    public override int MaxCharCount => 1;

    public override DecoderFallbackBuffer CreateFallbackBuffer() => new Buffer();

    private sealed class Buffer : DecoderFallbackBuffer
    {
        private char next_;
        private bool isLeft_;

        public override int Remaining => isLeft_ ? 1 : 0;

        public override bool Fallback(byte[] bytesUnknown, int index)
        {
            next_ = bytesUnknown is [var first, var second] ? characters_.GetValueOrDefault(first << 8 | second) : '\0';
            return isLeft_ = true;
        }

        /// <summary>Zero stands for an unknown character, but also for the end: only <see cref="Remaining"/> tells them apart.</summary>
        public override char GetNextChar()
        {
            if (!isLeft_) return '\0';
            isLeft_ = false;
            return next_;
        }

        public override bool MovePrevious() => false;

        public override void Reset() => isLeft_ = false;
    }
}
