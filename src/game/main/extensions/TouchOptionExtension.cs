public static class TouchOptionExtension
{
    /// <summary>The same on all sides.</summary>
    public static TouchOption Margin(this TouchOption option, int m) => option.Margin(m, m, m, m);
}
