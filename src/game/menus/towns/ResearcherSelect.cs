/*
 * Lets the player pick the resident who will carry out a study, or tells why nobody can be picked.
 * OnInit gathers the candidates once, and the lines drawn and the choice made both use the same
 * index into that list. A choice is put into Answer before the menu closes; ResearchSelect then
 * takes the closed menu, reads Answer and attaches that researcher. If a study was given, the
 * lines also compare its open costs with the stocks of each candidate's town, since that town will
 * pay.
 */
using model.research;

namespace form;

/// <summary>Who does a piece of research.</summary>
[Menu(SubForm.TYPE_RESEARCHER_SELECT, IsQuiet = true)]
public sealed class ResearcherSelect(Research? study = null) : SubForm
{
    public const int RESEARCHER_SELECT_LIST_BOX_WIDTH = 209;
    public const int RESEARCHER_SELECT_LIST_BOX_HEIGHT = 40;

    /// <summary>
    /// The job group serves twice: to find a job whose figures are drawn, and as the index of the
    /// group's name in Data.jobGroupData. StockWidth is the room in dots for one material in a
    /// line.
    /// </summary>
    private const int ResearcherJobGroup = 6, StockWidth = 46;

    private static readonly int[] emptyBox_ = [Graphics.GetColorOfRGB(24, 65, 107), Graphics.GetColorOfRGB(90, 148, 198), Graphics.GetColorOfRGB(49, 99, 148)];
    private static readonly int border_ = Graphics.GetColorOfRGB(218, 197, 171), face_ = Graphics.GetColorOfRGB(246, 205, 109),
        fill_ = Graphics.GetColorOfRGB(84, 97, 104);

    /// <summary>
    /// The order is that of the shown lines, so select_ and the index given to the draw method both
    /// point into it.
    /// </summary>
    private List<Entity> researchers_ = [];
    /// <summary>What must still be paid for the study.</summary>
    private readonly Cost[] costs_ = study == null ? [] : [.. ResearchSystem.GetOpenCosts(study)];

    /// <summary>Who was chosen, for the menu that asked.</summary>
    internal Entity? Answer { get; private set; }

    protected override void OnInit()
    {
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        // GetResearcherList(true) also includes busy researchers, so the filter takes from it just
        // those whose study is waiting. They stand after the free ones.
        researchers_ = [.. GetResearcherList(false), .. GetResearcherList(true).Where(studies.IsWaiting)];
        ShowList(DrawResearcherSelectListBox, researchers_.Count, RESEARCHER_SELECT_LIST_BOX_WIDTH, RESEARCHER_SELECT_LIST_BOX_HEIGHT, area: 144, lines: 4,
            lineSpace: 1);
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // As uint a negative index becomes a huge number, so one comparison rejects both -1
            // and an index past the end. With an empty list 0 >= 0 is true, and the select key
            // leaves the menu open.
            if ((uint)select_ >= (uint)researchers_.Count) return;
            Answer = researchers_[select_];
            Pop();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            // A null Answer doesn't match the pattern in ResearchSelect, so going back attaches
            // nobody.
            Answer = null;
            Pop();
        }
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("研究担当の決定"), WINDOW_FLAG_CLOSE);
        string question = costs_.Length == 0 ? LT("誰に研究してもらいますか")
            : LT("Their town pays: <0>", string.Join(" ", costs_.Select(cost => $"<pic={Param.PicKeys[cost.PointType]}>{cost.Value}")));
        g.DrawString2(question, winW_ / 2, 32, Graphics.ANCHOR_CENTER, Lib.BLACK);
        Lib.FillBox2(g, 11, 47, 213, 148, cardFrame_, captionBox_);
        if (researchers_.Count > 0) DrawScrollList(g, 13, 49);
        else DrawNobody(g);
        g.DrawString2(LT("研究中は他のことはできなくなります。"), winW_ / 2, 198, Graphics.ANCHOR_CENTER, Lib.BLACK);
    }

    private void DrawNobody(Graphics g)
    {
        Lib.FillBox(g, 25, 73, 184, 96, emptyBox_);
        apdat_.DrawChara(g, 70, 119, ResCom2.GuideIdleRight, loopCounter_, ResCom2.Images.GuideAssistant);
        // Entries of jobData may be null, hence the job?.group. The first job of the group is
        // drawn once per gender, at x 142 and 162.
        if (Array.Find(Data.jobData, job => job?.group == ResearcherJobGroup) is { } job)
            for (int gender = 0; gender < 2; gender++)
                DrawHuman(g, job, gender, 142 + 20 * gender, 119, 0, ResChara.Wait, Direction.DOWN, frame: loopCounter_);
        TextLayout.Draw(g, WhyNobodyStudies(), 25, 119, 184, 50, Lib.WHITE, 4, anchor: Centre);
    }

    /// <summary>
    /// Looks for the reason nearest to a solution: first a resident who has the skill but isn't in
    /// the researcher list, then researchers who are all busy, and last nobody with the skill. The
    /// town is named only if there are several and the resident belongs to one.
    /// </summary>
    private string WhyNobodyStudies()
    {
        List<Entity> busy = GetResearcherList(true);
        if (RealmSystem.GetResidents(world_, includeFriend: false).FirstOrDefault(e => e.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH) && !busy.Contains(e))
            is { } thinker)
            return RealmTowns.Length > 1 && thinker.resident.town is { } town
                ? LT("<0> in <1><br>needs a Thinking Shed there.<br>Touch it and choose who works.", thinker.human.name + "\t" + town.town.shownName)
                : LT("<0> needs a place:<br>a finished Thinking Shed. Touch<br>it and choose who works there.", thinker.human.name);
        if (busy.Count > 0) return LT("All of them study already.<br>Wait, or invite one more.");
        return LT("研究できる人が居ません<br>職業「<0>」を街に招こう", Data.jobGroupData[ResearcherJobGroup].name);
    }

    private void DrawResearcherSelectListBox(Graphics g, int index, int x, int y)
    {
        Entity resident = researchers_[index];
        JobData job = resident.human.job;
        // The town's stocks stand where the researcher's name would be otherwise.
        int nameY = costs_.Length > 0 ? Latin() ? 15 : 13 : !Language.IsWakachiStyle() ? 5 : Latin() ? 10 : 15;
        g.DrawRect2(x, y, RESEARCHER_SELECT_LIST_BOX_WIDTH, RESEARCHER_SELECT_LIST_BOX_HEIGHT, border_);
        g.FillRect(x + 1, y + 1, 44, 38, face_);
        DrawHuman(g, resident, x + 23, y + 33, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        DrawMiniStars(g, x + 24, y + 30, job.rank - 1, Graphics.ANCHOR_CENTER);
        // The portrait takes 44 dots from x + 1, so this field starts at 45; 45 + 163 = 208 leaves
        // one dot for the border of the 209 wide line.
        g.FillRect(x + 45, y + 1, 163, 38, fill_);
        g.PushFont(10);
        if (resident.resident.town is { } town)
        {
            g.SetColor(Lib.WHITE);
            g.DrawText(town.town.shownName, x + 49, y + (Latin() ? 2 : 5), costs_.Length == 0 ? 155 : 155 - costs_.Length * StockWidth, TopLeft);
            // Stocks are aligned to the right edge. With two costs they end at x + 158 and x +
            // 204, and the town's name above gets 155 - 92 = 63 dots.
            for (int i = 0; i < costs_.Length; i++) DrawStock(g, town, costs_[i], x + 204 - (costs_.Length - 1 - i) * StockWidth, y + 2);
        }
        g.DrawString2(resident.human.name, x + 204, y + nameY, Graphics.ANCHOR_RIGHT, Lib.WHITE);
        g.DrawString2(resident.human.jobName, x + 49, y + (Latin() ? 20 : 25), TopLeft, Lib.WHITE);
        bool isWaiting = world_.GetSystem<ResearchSystem>().IsWaiting(resident);
        g.DrawString2(isWaiting ? LT("Waits for material") : resident.skill.SearchSkillTypeOf(SkillData.TYPE_RESEARCH)?.explain, x + 204,
            y + (Latin() ? 28 : costs_.Length > 0 ? 27 : 25), Graphics.ANCHOR_RIGHT, isWaiting ? AppData.ColorYellow : AppData.ColorLightBlue);
        g.PopFont();
    }

    /// <summary>What the paying town has of a material, red if that's too little.</summary>
    private void DrawStock(Graphics g, Entity town, Cost cost, int right, int y)
    {
        // The width of the drawn number is needed to put the icon just left of it. A stock equal
        // to the cost is enough and isn't red.
        int stock = apdat_.GetPoint(cost.PointType, town), width = apdat_.GetNumImageWidth(stock, apdat_.resCom, ResCom.DigitsSmall, 100);
        apdat_.resCom.DrawNum(g, stock, right, y + 3, stock < cost.Value ? ResCom.DigitsSmallRed : ResCom.DigitsSmall, Graphics.ANCHOR_RIGHT);
        apdat_.resCom.DrawSeb(g, right - width - 14, y - 1, ResCom.MaterialIcons, cost.PointType);
    }
}
