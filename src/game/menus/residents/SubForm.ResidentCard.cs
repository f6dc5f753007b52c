/*
 * Draws the parts of a resident's card: portrait, status, parameters, partner, friends, children
 * and the job's description. DrawResidentCard puts four boxes together, and other menus can call
 * the public ones with their own options. The options choose between parameters and family
 * matters, and DrawResidentParam draws each parameter row for both boxes. Partner and family are
 * looked up anew on each draw, so nothing is kept here between frames. Most of it only draws, but
 * showing the mark of a new job also changes the job.
 */
using model.resident;

namespace form;

// The parts of a card about one resident.
public abstract partial class SubForm
{
    /// <summary>Which figures of each parameter a resident's card shows, or what it shows instead of parameters.</summary>
    [Flags]
    public enum ParameterDisplayOption
    {
        /// <summary>
        /// The values are single bits so that they can be combined. Partner is read by the status
        /// box, Friendship and Children by the parameter box, so one option can serve both boxes.
        /// </summary>
        None = 0,
        Value = 1,
        MaxValue = 2,
        Level = 4,
        Exp = 8,
        /// <summary>The card shows whom the resident has married, in place of parameters.</summary>
        Partner = 16,
        /// <summary>The card shows whom the resident might marry, in place of parameters.</summary>
        Friendship = 32,
        /// <summary>
        /// The card shows the resident's children in place of parameters, unless Friendship is set
        /// too, which is tested first.
        /// </summary>
        Children = 64,
    }

    public const ParameterDisplayOption FullStatus = ParameterDisplayOption.Value | ParameterDisplayOption.MaxValue | ParameterDisplayOption.Level,
        FullParams = ParameterDisplayOption.Value | ParameterDisplayOption.Level;

    /// <summary>
    /// Limits the list of a house owner only; a lodger's couples aren't cut.
    /// </summary>
    private const int BestFriends = 3;

    private static readonly int grey_ = Graphics.GetColorOfRGB(168, 160, 130), helperText_ = Graphics.GetColorOfRGB(251, 230, 179);

    // The first column has four parameters, the second five.
    private static readonly int[] cardParams_ =
    [
        Param.Attack, Param.Defense, Param.Agility, Param.Luck, -1, Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love,
    ];

    /// <summary>Name and job, over the card and right of the town's flag.</summary>
    protected void DrawCardHead(Graphics g, Entity human)
    {
        // Latin text gets 4 more pixels between name and job, 2 on either side.
        int shift = Latin() ? 2 : 0;
        g.DrawString2(human.human.name, 30 - shift, 32, TopLeft, Lib.BLACK);
        g.DrawString2(human.human.jobName, winW_ - 15 + shift, 32, TopRight, Lib.BLACK);
    }

    /// <summary>All about a newcomer whom the player may take in, or about a resident who is to get a plot.</summary>
    protected void DrawResidentCard(Graphics g, Entity human, bool isNew)
    {
        DrawResidentBox(g, human, 12, 48, dispNew: isNew, regist: false);
        DrawResidentStatusBox(g, human, 76, 48, FullStatus);
        DrawResidentParamBox(g, human, 12, 96, FullParams);
        DrawResidentExplainBox(g, human, 12, 157);
    }

    /// <param name="dispNew">Marks a job that the player hasn't seen before.</param>
    /// <param name="regist">The resident is the helper whom friends see.</param>
    public void DrawResidentBox(Graphics g, Entity entity, int x, int y, bool dispNew, bool regist)
    {
        // A life of -1 stands for no limit, and then no life plate is drawn.
        bool isImmortal = Param.GetValue(entity, Param.Life) == -1;
        JobData job = entity.human.job;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.PortraitBox);
        DrawHuman(g, entity, x + 31, y + 43, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        // The mark and the life plate take turns: in each 40 frames the mark shows for 21 and the
        // life for 19. Without a limited life there's nothing to alternate with, so the mark
        // stays.
        if (regist && (isImmortal || loopCounter_ % 40 < 21))
        {
            g.PushFont(10);
            apdat_.resCom.DrawSeb(g, x + 2, y + 2, ResCom.RegisteredMark);
            g.SetColor(helperText_);
            g.DrawText(LT("登録中"), x + 22, y + 4, 37, TopLeft);
            g.PopFont();
        }
        else if (!isImmortal) DrawLife(g, entity, x + 32, y - 6);
        // Drawing has an effect here: it sets deleteNew_ on the job. new_ itself isn't touched, so
        // the mark doesn't vanish in the very frame that first shows it. Callers that pass false
        // for dispNew leave the job as it is.
        if (dispNew && job.new_)
        {
            apdat_.resCom.DrawScaledSeb(g, x + 1, y + 12, ResCom.NewJobMark, 0, layer: -1, 25, ResCom.Images.NewJobPicture, anchor: TopLeft);
            job.deleteNew_ = true;
        }
        // A family found for the resident goes before being a child, so somebody who is both gets
        // the married mark.
        if (FindFamily(entity) is { } family) DrawMarriedMark(g, x + 62, y + 47, family, BottomRight);
        else if (FamilySystem.IsChild(entity)) DrawChildMark(g, x + 64, y + 47, BottomRight);
    }

    public void DrawLife(Graphics g, Entity entity, int x, int y)
    {
        // Moves the plate, its text and the area of the explanation together.
        y += Bob;
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.LifePlate, frame: -1, anchor: Graphics.ANCHOR_CENTER);
        g.PushFont(9);
        // The number comes first: "Lives 10" would read like a level.
        string word = LT("寿命"), number = GetLifeText(entity);
        g.DrawString2(Latin() ? number : word, x - 18, y + 10, LeftMiddle, AppData.ColorBrown);
        g.DrawString2(Latin() ? word : number, x + 19, y + 10, RightMiddle, AppData.ColorBrown);
        g.PopFont();
        // Only these two menus explain the plate when asked; the area is 44 wide and centred on x.
        if (type_ is TYPE_RESIDENT_PROFILE or TYPE_NEW_RESIDENT) AddExplanation(g, x - 22, y, 44, 18, ExplainLives);
    }

    public void DrawResidentStatusBox(Graphics g, Entity entity, int x, int y, ParameterDisplayOption option)
    {
        Lib.FillBox2(g, x, y, 147, 48, captionBox_, emptySlot_);
        g.PushFont(10);
        if (option.HasFlag(ParameterDisplayOption.Partner)) DrawPartner(g, entity, x, y);
        else
        {
            g.SetColor(AppData.ColorWhite);
            // Relies on the ids of the three parameters following one another from Param.HP on.
            // The colour is set before because DrawResidentParam writes the name in the current
            // one.
            for (int i = 0; i < 3; i++) DrawResidentParam(g, entity, Param.HP + i, x + 4, y + 5 + 14 * i, option);
        }
        g.PopFont();
    }

    /// <summary>
    /// Null has several causes: the resident isn't married, no partner is stored, or the partner's
    /// entity is missing or destroyed. Callers who need to know which must ask IsMarried as well,
    /// as DrawPartner does.
    /// </summary>
    private Entity? FindPartner(Entity entity) => MarriageSystem.IsMarried(entity)
        && world_.GetEntity(entity.ai.bl.Get(BKL.MARRIAGE_PARTNER_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false } partner ? partner : null;

    private void DrawPartner(Graphics g, Entity entity, int x, int y)
    {
        g.DrawString2(LT("結婚相手"), x + 4, y + 4, TopLeft, AppData.ColorWhite);
        // Without a family or couple the gauge shows 0. When no partner is found, the text depends
        // on the order of the tests: married means that the partner is gone, then a child is told
        // that the second generation can't marry, and anyone else simply has nobody yet.
        if (FindPartner(entity) is { } partner)
            DrawPartnerInfo(g, partner, FindFamily(entity)?.Couple?.FriendlyRate ?? 0, x + 9, y + 22);
        else
            g.DrawString2(LT(MarriageSystem.IsMarried(entity) ? "いなくなりました" : FamilySystem.IsChild(entity) ? "2世は結婚できません" : "まだいません"),
                x + 73, y + 30, Centre, grey_);
    }

    public void DrawPartnerInfo(Graphics g, Entity partner, int friendshipRate, int x, int y)
    {
        DrawHumanFace(g, partner, x + 12, y + 16, Direction.RIGHT, loopCounter_);
        DrawFriendshipGauge(g, x + 25, y, friendshipRate);
        g.DrawString2(partner.human.name, x + 51, y + 8, LeftMiddle, AppData.ColorWhite);
    }

    /// <summary>Draws somebody's head, with the middle of its lower edge at x and y.</summary>
    public static void DrawHumanFace(Graphics g, Entity entity, int x, int y, int dir, int frame, int scale = 100, bool equipped = true)
    {
        // The figure is drawn 9 pixels below the edge and cut to a square of 24, which leaves the
        // head. The clip must be popped again, or later drawing would be cut too.
        g.ClipRect(x - 12, y - 24, 24, 24);
        DrawHuman(g, entity, x, y + 9, 0, equipped ? ResChara.ArmedWait : ResChara.Wait, dir, frame, scale: scale);
        g.PopClip();
    }

    public void DrawResidentParamBox(Graphics g, Entity entity, int x, int y, ParameterDisplayOption option)
    {
        g.FillRect(x, y, 211, 64, emptySlot_);
        g.PushFont(10);
        if (option.HasFlag(ParameterDisplayOption.Friendship)) DrawFriends(g, entity, x, y);
        else if (option.HasFlag(ParameterDisplayOption.Children)) DrawChildren(g, entity, x, y);
        else
        {
            g.SetColor(AppData.ColorLightBrown);
            // Five rows to a column: index 7 is column 1, row 2, drawn at x + 107, y + 26. The -1
            // at index 4 leaves the last row of the first column empty, and the partner's name
            // goes there.
            for (int i = 0; i < cardParams_.Length; i++)
                if (cardParams_[i] != -1) DrawResidentParam(g, entity, cardParams_[i], x + 3 + 104 * (i / 5), y + 2 + 12 * (i % 5), option);
            // Both are needed, since the mark is drawn from the family and the name comes from the
            // partner. If either is missing, the row stays empty.
            if (FindPartner(entity) is { } partner && FindFamily(entity) is { } family)
            {
                DrawMarriedMark(g, x + 2, y + 49, family, TopLeft);
                g.SetColor(AppData.ColorWhite);
                g.DrawText(partner.human.name, x + 18, y + 56, 86, LeftMiddle);
            }
        }
        g.PopFont();
    }

    private void DrawFriends(Graphics g, Entity entity, int x, int y)
    {
        // Somebody who neither owns a house nor lives in one is neither of the two, gets no
        // friends and sees the text for an empty list.
        bool isOwner = LandSystem.IsHouseowner(entity), isLodger = entity is { hasResident: true, resident.isLivingHouse: true } && !isOwner;
        IEnumerable<Couple> couples = world_.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(entity).Where(MarriageSystem.CanMarry);
        // An owner sees the three couples with the highest FriendlyValue among those who can
        // marry. A lodger sees all such couples, in the order in which the system gives them.
        Couple[] friends = isOwner ? [.. couples.OrderByDescending(couple => couple.FriendlyValue).Take(BestFriends)] : isLodger ? [.. couples] : [];
        g.DrawString2(LT("親密トップ3"), x + 4, y + 4, TopLeft, AppData.ColorWhite);
        if (friends.Length == 0) g.DrawString2(LT("準備中"), x + 137, y + 32, Centre, grey_);
        // A couple doesn't say which of the two is being looked at, so the other one is picked by
        // comparing. This relies on both being present in the couples that passed the filter.
        for (int i = 0; i < friends.Length; i++)
            DrawPartnerInfo(g, (friends[i].Resident1 == entity ? friends[i].Resident2 : friends[i].Resident1)!, friends[i].FriendlyRate,
                x + 66, y + 4 + 18 * i);
        // Only a lodger with friends gets the hint that closeness grows just for the owner of the
        // house. It follows the last row: with one friend at y + 4, it's centred on y + 30.
        if (!isLodger || friends.Length == 0) return;
        g.SetColor(grey_);
        g.DrawText(LT("家主のみ親密度があがります"), x + 70, y + 12 + 18 * friends.Length, 141, LeftMiddle);
    }

    private void DrawChildren(Graphics g, Entity entity, int x, int y)
    {
        // Without a family there are no slots and nothing is drawn. A slot that is null is a child
        // yet to come and still gets its line.
        Child?[] children = world_.GetSystem<FamilySystem>().SearchFamilyOfResident(entity)?.Children ?? [];
        for (int i = 0; i < children.Length; i++)
        {
            // The lower edge of the child's picture; the texts are placed from it. The second
            // child has its row at y + 47.
            int row = y + 27 + 20 * i;
            g.DrawString2(LT("子供<0>人目", i + 1), x + 12, row - 11, TopLeft, AppData.ColorWhite);
            if (children[i] is not { } child) g.DrawString2(LT("まだいません"), x + 107, row - 11, TopLeft, grey_);
            else if (child.State == Child.STATE_GONE) g.DrawString2(LT("他の島にいきました"), x + 107, row - 11, TopLeft, grey_);
            else
            {
                // A child whose entity isn't alive is drawn as a baby and named from the Child
                // record, as human is read only from a living entity.
                if (child.Entity.IsAlive()) DrawHumanFace(g, child.Entity, x + 92, row, Direction.RIGHT, loopCounter_);
                else apdat_.resCom.DrawSeb(g, x + 81, row - 20, ResCom.Baby, loopCounter_);
                g.DrawString2(child.Entity.IsAlive() ? child.Entity.human.name : child.Name, x + 107, row - 6, LeftMiddle, AppData.ColorWhite);
            }
        }
    }

    /// <summary>
    /// The text belongs to the job, so residents with the same job show the same one.
    /// </summary>
    public void DrawResidentExplainBox(Graphics g, Entity entity, int x, int y)
    {
        g.FillRect(x, y, 211, 31, captionBox_);
        g.PushFont(10);
        TextLayout.Draw(g, Flow(entity.human.job.explain), x + 3, y, 205, 31, Lib.BLACK, 2, anchor: Centre);
        g.PopFont();
    }

    /// <summary>One line about a parameter, in the current colour: its icon, its name, then what's asked for.</summary>
    public void DrawResidentParam(Graphics g, Entity entity, int paramId, int x, int y, ParameterDisplayOption option)
    {
        // A parameter that the entity doesn't have leaves its row blank.
        if (Param.Get(entity, paramId) is not { } param) return;
        bool isMoney = paramId == Param.PocketMoney, hasMaximum = option.HasFlag(ParameterDisplayOption.MaxValue);
        // Without a maximum, levelRight below follows the width of the value: 20 pixels of digits
        // give 78, while 10 would give 88 and are held at 81. With a maximum it's fixed at 76, as
        // value and limit have fixed places.
        string levels = option.HasFlag(ParameterDisplayOption.Level) && !isMoney ? $"{param.level}/{param.maxLevel}" : "";
        // The levels stand left of the value, as near to it as its digits allow.
        int levelRight = hasMaximum ? 76 : Math.Min(98 - apdat_.GetNumImageWidth(Param.GetValue(entity, paramId), apdat_.resCom,
            ResCom.DigitsStandard, 100), 81);
        DrawParameterIcon(g, x, y - 1, paramId);
        // Pushed before the name is measured, so that the width is that of the font it's drawn in.
        g.PushFont(SmallFont);
        // With levelRight at 76 and levels of "12/100", six characters, a name may be 76 - 14 - 30
        // = 32 wide. A wider one leaves just "12".
        string name = LT(Param.Names[paramId]);
        // Beside a long name there's no room for a limit of three digits.
        if (g.StringWidth(name) > levelRight - 14 - 5 * levels.Length && levels != "") levels = param.level.ToString();
        g.DrawText(name, x + 13, y + 5, 42, LeftMiddle);
        g.PopFont();
        // Money leaves early: it has an amount, but no level, maximum or gauge. Either Value or
        // Exp makes the amount appear.
        if (isMoney)
        {
            if ((option & (ParameterDisplayOption.Value | ParameterDisplayOption.Exp)) != 0)
                DrawDigits(g, YEN(Param.GetValue(entity, paramId), comma: false), x + 73, y, ResCom.DigitsStandard, Graphics.ANCHOR_CENTER);
            return;
        }
        if (levels != "") DrawDigits(g, levels, x + levelRight, y + 2, ResCom.DigitsSmall);
        // Red digits warn of a low rate only where the maximum is shown beside the value;
        // otherwise the value keeps the standard digits however low it is.
        if (option.HasFlag(ParameterDisplayOption.Value))
            DrawDigits(g, Param.GetValue(entity, paramId), hasMaximum ? x + 112 : x + 99, y,
                hasMaximum && Param.GetRate(entity, paramId) < LowRate ? ResCom.DigitsStandardRed : ResCom.DigitsStandard);
        if (hasMaximum)
        {
            DrawDigits(g, "/", x + 120, y, ResCom.DigitsStandard);
            DrawDigits(g, Param.GetMaxValue(entity, paramId), x + 142, y + 2, ResCom.DigitsSmall);
        }
        if (option.HasFlag(ParameterDisplayOption.Exp)) DrawParameterExpGauge(g, param, x + 51, y + 1);
    }

    public void DrawParameterExpGauge(Graphics g, Parameter param, int x, int y)
    {
        // The bar is filled by the rate, while the number over it is the experience itself.
        GaugeSystem.DrawGauge(g, x, y, ResGauge.Images.BarExperience, param.expRate);
        DrawDigits(g, param.exp, x + 25, y + 1, ResCom.DigitsSmall, Graphics.ANCHOR_CENTER);
    }
}
