namespace ecs;

/// <summary>What the guide advises when no step waits: the next thing worth doing. She only says what's true.</summary>
/// <remarks>
/// There's a finder for each matter, in the files by subject. It returns its advice, or null when there's nothing to say, and changes nothing.
/// A new one wants a line in the list below, where it belongs.
/// </remarks>
internal sealed partial class GuideAdvice : GuideEyes
{
    private enum When
    {
        /// <summary>Said before anything else. Once touched, it isn't repeated until its reason has gone and come back.</summary>
        Urgent,
        /// <summary>Said before anything else, but only while a step runs. Once touched, it isn't repeated until its reason has gone and come back.</summary>
        DuringStep,
        /// <summary>Instead of a step that can't be done.</summary>
        InsteadOfStep,
        /// <summary>Said when no step runs. Once touched, it isn't repeated until its reason has gone and come back.</summary>
        Trouble,
        /// <summary>While the builders are at work for the step.</summary>
        DuringWork,
        /// <summary>Said when no step of the guide runs.</summary>
        Free,
        /// <summary>Said when no step runs. Once touched, it makes way for the next idea.</summary>
        Idea,
    }

    /// <summary>All that she may say, the most important first.</summary>
    private Matter[] ListMatters() =>
    [
        // What can't wait
        new(When.Urgent, FindNobodyHome),
        new(When.Urgent, FindPaidStudy),
        new(When.InsteadOfStep, FindRank),
        new(When.InsteadOfStep, FindJob),
        new(When.InsteadOfStep, FindPoints),
        new(When.DuringStep, FindMissingFood),
        new(When.DuringWork, FindDoor),

        new(When.Trouble, FindTownWithoutBuilders),
        new(When.Trouble, FindWeakTown),

        // How the last districts wake up, and what is left to do after that
        new(When.Idea, FindWayToFeast),
        new(When.Idea, FindLastRank),
        new(When.Idea, FindOpenTrophies),
        new(When.Idea, FindMissingFinds),

        // The next rank, new residents where there's room, and homes
        new(When.Free, FindRankInTurn),
        new(When.Trouble, FindRoom),
        new(When.Free, FindHome),

        // Other ideas. Near the end of the game the districts that still sleep come first.
        new(When.Idea, FindLastLandlord),
        new(When.Idea, FindLastFog),
        new(When.Idea, FindIdleExplorers),
        new(When.Idea, FindFullTown),
        new(When.Idea, FindJobToBuy),
        new(When.Idea, FindHallToFound),
        new(When.Idea, FindTownWithoutSpring),
        new(When.Idea, FindChair),
        new(When.Idea, FindGrownChild),
        new(When.Idea, FindHomelessChild),
        new(When.Idea, FindBirth),
        new(When.Idea, FindMissingCradle),
        new(When.Idea, FindTrophyGlints),
        new(When.Idea, FindChests),
        new(When.Idea, FindEgg),
        new(When.Idea, FindWedding),
        new(When.Idea, FindShyLovers),
        new(When.Idea, FindDate),
        new(When.Idea, FindSurvey),
        new(When.Idea, FindAwakening),
        new(When.Idea, FindFirstMaster),
        new(When.Idea, FindFreeHarbour),
        new(When.Idea, FindGuestBed),
        new(When.Idea, FindStudy),
        new(When.Idea, FindNewBuilding),
        new(When.Idea, FindLackOfRoom),

        // When there's nothing else to say: what the next rank takes
        new(When.Free, FindRank),
        new(When.Free, FindPoints),
    ];

    /// <summary>
    /// In frames: the time from one slow search for ideas to the next, and how long the guide speaks of a rank that only takes waiting before
    /// other advice has its turn.
    /// </summary>
    private const int IdeaInterval = 60, TurnLength = 1200;

    private readonly GuideSteps steps_;
    private readonly Matter[] matters_;
    private readonly PlotSearch plots_;
    /// <summary>The matters whose advice the player has passed over with a touch.</summary>
    private readonly HashSet<Matter> heard_ = [];
    private Matter? spoken_;
    private int frames_;

    public GuideAdvice(World world, GuideSteps steps) : base(world)
    {
        steps_ = steps;
        plots_ = new PlotSearch(world);
        matters_ = ListMatters();
        world.AddEventHandler<Entity>(EventType.Wound, OnWound);
    }

    private sealed class Matter(When when, Func<Advice?> find)
    {
        private Advice? last_;
        private int nextLook_;

        public When When => when;

        public bool IsUrgent => when is When.Urgent or When.DuringStep or When.InsteadOfStep;

        public bool CanBePassed => when is When.Urgent or When.DuringStep or When.Trouble or When.Idea;

        public Advice? Ask(int time)
        {
            if (when != When.Idea) return find();
            if (time >= nextLook_) (nextLook_, last_) = (time + IdeaInterval, find());
            return last_;
        }

        public void LookAgain() => nextLook_ = 0;
    }

    /// <summary>Whether her advice comes before the step that runs.</summary>
    public bool IsUrgent => spoken_?.IsUrgent == true;

    public void Frame() => frames_++;

    /// <param name="step">The guide's step that runs now; null for none.</param>
    public Advice? Find(TutorialData? step)
    {
        spoken_ = null;
        if (TutorialSystem.IsBeforeFirstStep || Towns is not [{ isDestroyed: false }, ..]) return null;
        // She advises nothing before the second step, which begins with the letter about the first town.
        if (step == null && Data.tutorialData is [_, { isEnd: false } next, ..] && !apdat_.CheckTerm(next.endTermScript, allowNoTerm: true)) return null;
        bool isBlocked = step != null && steps_.IsBlocked(step), isWork = step != null && GuideSteps.IsWork(step);
        foreach (Matter matter in matters_)
        {
            if (!IsTimeFor(matter.When)) continue;
            bool isHeard = heard_.Contains(matter);
            if (isHeard && matter.When == When.Idea) continue;
            if (matter.Ask(frames_) is not { } advice) heard_.Remove(matter);
            else if (!isHeard)
            {
                spoken_ = matter;
                return advice;
            }
        }
        return null;

        bool IsTimeFor(When when) => when switch
        {
            When.Urgent => true,
            When.DuringStep => step != null,
            When.InsteadOfStep => isBlocked,
            When.DuringWork => isWork,
            _ => step == null,
        };
    }

    /// <summary>The player has heard this advice, so it makes way for the next.</summary>
    public void PassOver()
    {
        if (spoken_ is { CanBePassed: true }) heard_.Add(spoken_);
        LookAgain();
    }

    public bool CanBePassed => spoken_ is { CanBePassed: true };

    /// <summary>Lets her look for advice again: in a menu the player may have done what she advised.</summary>
    public void LookAgain() => Array.ForEach(matters_, matter => matter.LookAgain());
}
