public static class TouchOptionExtension
{
    /// <summary>The same margin on all sides.</summary>
    public static TouchOption Margin(this TouchOption option, int m) => option.Margin(m, m, m, m);
}
