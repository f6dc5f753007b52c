/*
 * Keeps the research for the scenes derived from it and draws its icon, while each of them
 * supplies its own Line of text.
 */
using model.research;

namespace form;

/// <summary>What the researchers have to tell.</summary>
public abstract class ResearchNews(Research research) : SubForm, INews
{
    protected readonly Research research_ = research;

    public bool IsNews => true;

    public override bool IsUnasked => true;

    public abstract string Line { get; }

    public void DrawIcon(Graphics g, int x, int y) => DrawResearchIcon(g, x, y, research_.data, Centre, 40);
}
