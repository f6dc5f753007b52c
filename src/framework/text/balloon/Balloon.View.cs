using lumet.tarn.type;

namespace lumet.tarn.ui;

public sealed partial class Balloon
{
    /// <summary>The part of a balloon that's to be seen, and the larger rectangle in which it may be drawn.</summary>
    internal struct View(float left, float top, float right, float bottom)
    {
        private const int Around = 200;

        private float left_ = left, top_ = top, right_ = right, bottom_ = bottom;
        private float leftEnd_ = left - Around, topEnd_ = top - Around, rightEnd_ = right + Around, bottomEnd_ = bottom + Around;

        public readonly RectF Clip => new(leftEnd_, topEnd_, rightEnd_ - leftEnd_, bottomEnd_ - topEnd_);

        public void StayIn(RectF clip)
        {
            (rightEnd_, bottomEnd_) = (Math.Min(rightEnd_, clip.Right), Math.Min(bottomEnd_, clip.Bottom));
            (leftEnd_, topEnd_) = (Math.Min(Math.Max(leftEnd_, clip.X), rightEnd_), Math.Min(Math.Max(topEnd_, clip.Y), bottomEnd_));
            (left_, top_) = (Math.Max(left_, leftEnd_), Math.Max(top_, topEnd_));
            (right_, bottom_) = (Math.Min(right_, rightEnd_), Math.Min(bottom_, bottomEnd_));
        }

        /// <summary>
        /// Makes the balloon give way to a mask. If the mask covers a whole side of the balloon, that side is cut off. If the mask lies beside the balloon, the
        /// balloon can't grow over it. False for any other overlap, which hides the balloon.
        /// </summary>
        public bool GiveWay(RectF mask)
        {
            bool isBeside = mask.Right < left_ || right_ < mask.X, isAbove = mask.Bottom < top_ || bottom_ < mask.Y;
            if (!isBeside && !isAbove) return CutSide(mask);
            if (isBeside != isAbove) EndBefore(mask);
            return true;
        }

        private void EndBefore(RectF mask)
        {
            if (mask.Right < left_) leftEnd_ = Math.Max(leftEnd_, mask.Right);
            if (mask.X > right_) rightEnd_ = Math.Min(rightEnd_, mask.X);
            if (mask.Bottom < top_) topEnd_ = Math.Max(topEnd_, mask.Bottom);
            if (mask.Y > bottom_) bottomEnd_ = Math.Min(bottomEnd_, mask.Y);
        }

        /// <summary>If the mask covers a whole side of the balloon, and so reaches over three of its edges, cuts that side off. Else answers false.</summary>
        private bool CutSide(RectF mask)
        {
            bool coversLeft = IsBetween(mask.X, left_, mask.Right), coversRight = IsBetween(mask.X, right_, mask.Right);
            bool coversTop = IsBetween(mask.Y, top_, mask.Bottom), coversBottom = IsBetween(mask.Y, bottom_, mask.Bottom);
            switch (coversLeft, coversTop, coversRight, coversBottom)
            {
                case (true, true, true, false): top_ = topEnd_ = mask.Bottom; return true;
                case (true, false, true, true): bottom_ = bottomEnd_ = mask.Y; return true;
                case (false, true, true, true): right_ = rightEnd_ = mask.X; return true;
                case (true, true, false, true): left_ = leftEnd_ = mask.Right; return true;
                default: return false;
            }
        }

        private static bool IsBetween(float from, float value, float to) => from <= value && value <= to;
    }
}
