/*
 * Draws the research menu: the town bar, the heading, the list of studies and a caption that tells
 * the player what to do next. DrawResearchSelectListBox paints one study of Tab and hands it to
 * DrawUnfound or DrawRow, and DrawRow picks the contents by the study's state. The buttons don't
 * act here: each one registers a touch that chooses its line and presses a key, so whatever
 * handles the key works on the chosen line. Drawing isn't free of effects, as it also marks new
 * studies as shown and switches the list's own touch areas.
 */
using model.research;

namespace form;

// The research menu's screen and its lines.
public partial class ResearchSelect
{
    private const int HeadingRoom = 76, GainWidth = 71;

    private static readonly int greyText_ = Graphics.GetColorOfRGB(140, 140, 140), unfoundText_ = Graphics.GetColorOfRGB(215, 215, 215),
        timeText_ = Graphics.GetColorOfRGB(64, 64, 64);

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        // Between the arrows there's room for two short words, or for one long one.
        string kind = LT(RESEARCH_CATEGORY_NAMES[tab_]), heading = LT("研究") + ": " + kind;
        g.DrawString2(g.StringWidth(heading) <= HeadingRoom ? heading : kind, 60, 58, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawArrow(g, 16, 63, 0, touch: true, GameView.KEYID_USER5, TouchOption.Create().Margin(20, 30, 61, -4));
        DrawArrow(g, 103, 63, 1, touch: true, GameView.KEYID_USER6, TouchOption.Create().Margin(23, 27, 61, -4));
        // A study counts as soon as it has a researcher, whatever its state, so those still being
        // prepared are included.
        int busy = Tab.Count(research => research.researcherId != Research.NON_RESEARCHER_ID);
        g.DrawString2(LT("担当者: <0>/<1>", [busy, researchersInAll_]), 220, 58, Graphics.ANCHOR_RIGHT, Lib.WHITE);
        if (Tab.Count == 0) DrawAssistFukidashi(g, LT("まだ発見されていません…"), 40, 120, 164, 24);
        else DrawScrollList(g, 15, 79);
        // The captions share one place, so only one is drawn. A study that's ready to begin comes
        // before one that still waits for something.
        if (HasReady)
        {
            DrawUnderCaption(g, LT("Not begun yet: touch <0>.", LT("開始")));
            return;
        }
        if (FindWaiting() is not { } waiting) return;
        // Null means that no other town has to be named: either the study is paid for here, or it
        // has no town whose name could be shown.
        string? elsewhere = IsHere(waiting) ? null : waiting.town?.town.shownName;
        // The order matters: first the player is sent to the town that pays, and only for a study
        // paid for here does the caption show the icons of missing materials. If nothing is
        // missing, what's left is to put the materials in.
        DrawUnderCaption(g, elsewhere != null
            ? LT(ResearchSystem.CanFill(waiting) ? "Not begun yet: choose <0> above" : "For materials, choose <0> above", elsewhere)
            : ResearchSystem.FindMissing(waiting) is { Count: > 0 } missing ? LT("<0>が不足しています", string.Concat(missing.Select(type => $"<pic={Param.PicKeys[type]}>")))
            : LT("資源を投入して下さい"));
    }

    private void DrawResearchSelectListBox(Graphics g, int index, int x, int y)
    {
        Research research = Tab[index];
        ResearchData row = research.data;
        bool isFound = row.isFound;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ResearchRow, research.state == Research.State.Running ? 1 : 0);
        DrawResearchIcon(g, x + 24, y + 23, row, Centre);
        if (row.new_)
        {
            // Being drawn once is enough to count as seen, even if the town's icon hides the mark.
            // new_ itself isn't cleared here, so the mark doesn't vanish within the frame.
            row.deleteNew_ = true;
            // If the study belongs to a town, that town's icon stands in the place of this mark.
            if (research.town == null) DrawNewMark(g, ZhCN() ? x - 6 : x, ZhCN() ? y + 1 : y);
        }
        // Shows how many times the study can still be done, such as x2 for 1 of 3. The two states
        // left out have their cancel button in the same corner.
        if (!row.infiniteResearch && research.state is not (Research.State.PreparingPoints or Research.State.Startable))
            apdat_.resCom.DrawNum(g, "x" + (row.researchMax - research.researchCount), x + 46, y + 2, ResCom.DigitsSmall, Graphics.ANCHOR_RIGHT);
        g.PushFont(10);
        if (isFound) DrawRow(g, research, index, x, y);
        else DrawUnfound(g, row, x, y);
        g.PopFont();
        // Once the player has discovered a study, its line has buttons, and can't be touched as a whole.
        scrollList_!.addTouchEnabled = !isFound;
    }

    private static void DrawUnfound(Graphics g, ResearchData row, int x, int y)
    {
        // The line of a study that hasn't been found yet is dark. What the player must do to find it is written over that.
        Lib.FillAlpha(g, Lib.BLACK, x, y, RowWidth, RowHeight);
        g.PushFont(8);
        g.DrawString2(LT("未発見"), x + 24, y + 38, Centre, unfoundText_);
        g.PopFont();
        g.DrawString2(LT("発見条件"), x + 125, y + 2, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.DrawString2(row.findTermText, x + 125, y + 29, Centre, Lib.WHITE);
    }

    private void DrawRow(Graphics g, Research research, int index, int x, int y)
    {
        ResearchData row = research.data;
        g.SetColor(AppData.ColorBrown);
        g.DrawText(row.name, x + 50, y + 2, 118, TopLeft);
        if (research.state == Research.State.Running)
        {
            g.PushFont(8);
            g.DrawString2(Lib.MilliSecondsToString(research.remainingTimeMs), x + 207, y + 2, Graphics.ANCHOR_RIGHT, AppData.ColorBrown);
            g.PopFont();
        }
        else g.DrawString2(LT("Lv.<0>", row.level), x + 207, y + 2, Graphics.ANCHOR_RIGHT, AppData.ColorBrown);
        // Fills only the middle of the line. The button, the town's icon and the researcher's
        // portrait follow after the switch, and so lie on top of whatever a case draws.
        switch (research.state)
        {
            case Research.State.None:
                for (int slot = 0; slot < CostSlots; slot++) DrawResearchCost(g, index, x, y, slot);
                string gain = DescribeGain(row);
                // Languages without blanks between words would break a long name anywhere, so each blank that it has becomes a line break.
                if (!Language.IsWakachiStyle() && g.StringWidth(gain) > GainWidth) gain = gain.Replace(" ", "<br>");
                TextLayout.Draw(g, gain, x + 86, y + 16, GainWidth, 29, AppData.ColorBrown, 2, anchor: Centre);
                break;
            case Research.State.PreparingPoints or Research.State.Startable:
                for (int slot = 0; slot < CostSlots; slot++) DrawResearchPointGauge(g, index, x, y, slot);
                break;
            case Research.State.Running:
                // The clip ends at y + 45, where the figure is placed, and starts at y + 1, so a
                // tall one can't reach into the line above. It's popped before the name is drawn.
                g.ClipRect(x + 48, y + 1, 161, 44);
                DrawHuman(g, research.researcher, x + 142, y + 45, 0, ResChara.BusyHands, Direction.RIGHT, loopCounter_);
                g.PopClip();
                g.SetColor(AppData.ColorBrown);
                g.DrawText(research.researcher?.human.name ?? "", x + 50, y + 35, 78, TopLeft);
                break;
            case Research.State.Rebirth:
                g.DrawString2(LT("研究 復活まで"), x + 101, y + 16, Graphics.ANCHOR_CENTER, Lib.WHITE);
                g.DrawString2(Lib.MilliSecondsToString(research.rebirthTimeMs), x + 101, y + 32, Graphics.ANCHOR_CENTER, Lib.WHITE);
                // Laid over the countdown on purpose of order: the texts above are dimmed, while
                // the button that DrawAction adds later stays bright.
                Lib.FillAlpha(g, Lib.BLACK, x, y, RowWidth, RowHeight);
                break;
        }
        DrawAction(g, research, index, x, y);
        if (research.town is { } town) DrawTownIcon(g, town.town.id, x, y, TopLeft);
        if (research.state is not (Research.State.PreparingPoints or Research.State.Startable)) return;
        // The figure is placed at y + 55, ten below the clip's lower edge, so its lowest part is
        // cut off and the rest serves as a portrait.
        g.ClipRect(x + 1, y + 1, 46, 44);
        DrawHuman(g, research.researcher, x + 39, y + 55, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        g.PopClip();
        DrawRowButton(g, index, x + 36, y + 2, ResCom.TickCross, 1, Canvas.KEY_USER4);
        // Has to come last, to darken the buttons too. Their touches are registered already, so
        // the dark line still reacts.
        if (research.state == Research.State.PreparingPoints && !IsHere(research)) Lib.FillAlpha(g, Lib.BLACK, x, y, RowWidth, RowHeight);
    }

    /// <summary>A button in a line: it chooses the line and presses a key.</summary>
    private void DrawRowButton(Graphics g, int index, int x, int y, int seb, int frame, int key, int marginLeft = 0, int marginTop = 0) =>
        apdat_.resCom.DrawTouchButton(g, GameView.ID_LIST, x, y, seb, frame, GameView.VALUE_SELECT | index, TopLeft,
        option: TouchOption.Create(TouchOption.FLAG_THROUGH).Keys(key).Margin(marginLeft, 0, marginTop, 0));

    /// <summary>How much of a material the study still needs. What was put in before the player set the study aside still counts.</summary>
    private void DrawResearchCost(Graphics g, int index, int x, int y, int costIndex)
    {
        ResearchData row = Tab[index].data;
        // A type of -1 marks a slot that the study doesn't use. The pattern tests for it and binds
        // type in one go.
        if (row.GetCostType(costIndex) is not (var type and not -1)) return;
        apdat_.resCom.DrawSeb(g, x + 49, y + 17 + 16 * costIndex, ResCom.MaterialIcons, type);
        // With a cost of 50 and 20 put in, 30 is shown. points may be null, which counts as
        // nothing put in, and Math.Max stops a surplus from showing as a negative number.
        int rest = Math.Max(row.GetCost(costIndex) - (Tab[index].points?[costIndex] ?? 0), 0);
        apdat_.resCom.DrawNum(g, rest, x + 65, y + 19 + 16 * costIndex, ResCom.DigitsStandard, Graphics.ANCHOR_LEFT);
    }

    /// <summary>A gauge that shows how much of a needed material has been put in.</summary>
    private void DrawResearchPointGauge(Graphics g, int index, int x, int y, int costIndex)
    {
        Research research = Tab[index];
        if (research.data.GetCostType(costIndex) is not (var type and not -1)) return;
        // A percentage, rounded down: 199 of 200 gives 99, so the full mark can't appear too
        // early. 100L makes the product a long, which keeps large amounts from overflowing, and a
        // cost of zero gives 0 instead of a division by zero.
        int points = research.points?[costIndex] ?? 0, cost = research.data.GetCost(costIndex), ratio = cost == 0 ? 0 : (int)(points * 100L / cost);
        y += 17 + 16 * costIndex;
        apdat_.resCom.DrawSeb(g, x + 49, y, ResCom.MaterialIcons, type);
        apdat_.DrawHorizontalMeter(g, ResCom.ResearchMeter, x + 67, y, Math.Min(ratio, 100), 0);
        // A full slot gets the mark in place of its numbers and its plus button, so the line
        // offers no way to put in more.
        if (ratio >= 100)
        {
            apdat_.resCom.DrawSebEx(g, x + 113, y + 6, ResCom.FullMark, 0, anchor: Centre);
            return;
        }
        string needed = "/" + cost;
        apdat_.resCom.DrawNum(g, needed, x + 142, y + 3, ResCom.DigitsSmall, Graphics.ANCHOR_RIGHT);
        // Set off to the left by the width of the needed amount, so that two sets of digits read
        // as one text, such as +20/50.
        apdat_.resCom.DrawNum(g, "+" + points, x + 142 - Lib.MeasureNumImageWidth(needed, ResCom.DigitsSmall), y + 3,
            ResCom.DigitsSmallGold, Graphics.ANCHOR_RIGHT);
        // The key is what tells the slots apart: 0 presses KEY_USER2, any other KEY_USER3. A third
        // slot would need a key of its own.
        DrawRowButton(g, index, x + 144, y, ResCom.PlusButton, 0, costIndex == 0 ? Canvas.KEY_USER2 : Canvas.KEY_USER3);
    }

    /// <summary>The button for the study's next step, such as to begin it.</summary>
    private void DrawAction(Graphics g, Research research, int index, int x, int y)
    {
        // True while the study can't be begun from here, because another town pays for it or
        // CanFill says no. The button is then drawn in its other frame with grey text.
        bool prepares = research.state == Research.State.PreparingPoints && !(IsHere(research) && ResearchSystem.CanFill(research));
        // If another town pays for the study, a touch anywhere on the line switches to that town.
        bool isElsewhere = research.state == Research.State.PreparingPoints && !IsHere(research);
        // For a study elsewhere the margins move the touch area's left edge from x + 158 to x + 50
        // and its top from y + 16 to y. The negative margin does the opposite: it starts the area
        // at x + 174, farther from the plus buttons at x + 144.
        DrawRowButton(g, index, x + 158, y + 16, ResCom.ResearchButton, prepares ? 0 : 1, Canvas.KEY_USER1,
            isElsewhere ? 108 : prepares ? -16 : 0, isElsewhere ? 16 : 0);
        g.PushFont(8);
        switch (research.state)
        {
            case Research.State.None:
                g.SetColor(AppData.ColorBrown);
                g.DrawText(LT("担当選択"), x + 162, y + 30, 42, Centre);
                break;
            // Must stand before the next case, which matches PreparingPoints too and would show
            // the time as if the study could begin.
            case Research.State.PreparingPoints when prepares:
                g.DrawString2(LT("開始"), x + 183, y + 30, Centre, greyText_);
                break;
            case Research.State.PreparingPoints or Research.State.Startable:
                g.DrawString2(LT("開始"), x + 183, y + 25, Centre, AppData.ColorBrown);
                g.PushFont(5);
                g.SetColor(Lib.WHITE);
                g.DrawStringBold(DescribeTime(ResearchSystem.GetTimeMillis(research) / 1000), x + 183, y + 35, timeText_, Centre);
                g.PopFont();
                break;
            default:
                apdat_.resCom.DrawSebEx(g, x + 183, y + 31, ResCom.FinishNowIcon, 0, anchor: Centre);
                break;
        }
        g.PopFont();
    }

    /// <summary>The button has no room for minutes and seconds, nor for many hours and minutes.</summary>
    private static string DescribeTime(long seconds)
    {
        // From ten hours on the time is rounded to hours, from one minute on to minutes, and below
        // that it stays exact.
        long unit = seconds >= 36000 ? 3600 : seconds >= 60 ? 60 : 1;
        // Adding half a unit rounds to the nearest: 90 seconds become (90 + 30) / 60 * 60 = 120,
        // and 37000 become 36000, ten hours. 35999 still counts in minutes but also comes out as
        // 36000.
        return Lib.SecondsToString((seconds + unit / 2) / unit * unit);
    }

    /// <summary>What a study brings each time that it ends: a thing and how many of it.</summary>
    internal static string DescribeGain(ResearchData row)
    {
        // Looks only at the script's first entry, which needs at least a type, an id and a count;
        // otherwise the text is empty. The id is used directly as an index into the table for its
        // type.
        if (row.effectScript is not [[var type, var id, var count, ..], ..]) return "";
        string? name = (Script.Type)type switch
        {
            Script.Type.Building => Data.mapChipData[id].name,
            Script.Type.Equip => Data.equipData[id].name,
            Script.Type.Skill => Data.skillData[id].name,
            Script.Type.Item => Data.itemData[id].name,
            _ => null,
        };
        // A count of 1 is left out, so the name stands alone. A type without a table above gives
        // an empty text.
        return name == null ? "" : count > 1 ? name + " " + LT("×<0>", count) : name;
    }
}
