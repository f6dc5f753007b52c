/*
 * Draws what surrounds the battlefield: team bars, the prize strip above, the command strip below,
 * and the scenes for the start, the bonus chance and the result. Draw runs once per picture and
 * chooses by state_; the animations are computed from frame_, which Update advances and
 * ChangeState sets back to 0, so nothing here changes the battle. Later calls cover earlier ones,
 * so the order within each method matters. Clips, fonts and render modes are pushed and popped in
 * pairs, and a return in between would leave them set for whatever is drawn next.
 */
using model.battle;

namespace ecs;

// The team bars, the prizes, the commands and the announcements around the field.
public sealed partial class BattleSystem
{
    /// <summary>
    /// The party and the words come after this frame of the ending. The defeat picture has arrived
    /// by then (40 + 30 = 70).
    /// </summary>
    private const int WordsFrame = 70;
    private const int StrengthWidth = 70;
    private const int PrizesShown = 10;
    /// <summary>
    /// The feet are measured upwards from the field's lower edge. The losers' are higher because
    /// their words fill two lines of 12 dots, the winners' only one.
    /// </summary>
    private const int PartyStep = 26, WinnersFeet = 28, LosersFeet = 39;
    private const int StripWidth = 240;
    /// <summary>
    /// The flash is at full strength by frame 30, so the home scene, which starts after frame 32,
    /// can appear beneath it without a visible jump.
    /// </summary>
    private const int FlashFrames = 32, GarlandHeight = 32, CloudsWidth = 232, PaperRoom = 12;

    private static readonly int lacquer_ = Graphics.GetColorOfRGB(176, 60, 61);
    private const int TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;
    private const int TopRight = Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP;
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private static int Width => GameView.GetInstance().GetGameWidth();

    private static int Height => GameView.GetInstance().GetGameHeight();

    /// <summary>The upper edge of the field.</summary>
    private static int BandTop => BattleForm.FieldTop;

    private static int BandHeight => BattleForm.FieldHeight;

    /// <summary>The left edge of the middle 240 dots, where prizes, commands and announcements are.</summary>
    private static int Left => (Width - StripWidth) / 2;

    /// <summary>
    /// Same condition as NeedsUpdate. The bars and the party read OwnTeam and OpponentTeam without
    /// checking, so teams_ must be filled before anything is drawn.
    /// </summary>
    public bool NeedsDraw() => enabled_ && teams_.Length > 0;

    /// <summary>
    /// Everything is drawn in Draw, so the second pass is declined and DrawDynamic stays empty.
    /// </summary>
    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g)
    {
    }

    public void Draw(Graphics g)
    {
        // The bars sit in opposite corners of the field: the opponent's hangs from the upper left,
        // the own one stands in the lower right.
        if (state_ == STATE_BATTLING)
        {
            DrawOpponentBar(g, 0, BandTop);
            DrawOwnBar(g, Width, BandTop + BandHeight);
        }
        // Some windows are a little higher than the battlefield and its strips. What is left above and below is filled, so that the map doesn't show there.
        if (!BattleForm.IsBand)
        {
            g.FillRect(0, 0, Width, BandTop, lacquer_);
            g.FillRect(0, BandTop + BandHeight, Width, Height - BandTop - BandHeight, lacquer_);
        }
        // While the battle starts, the strip slides in from the left within 20 frames. Starting at
        // Left - Left - 300 = -300, its 240 dots are out of sight on every screen width. In the
        // other states the offset is 0.
        DrawCommands(g, Left + (state_ == STATE_STARTING ? Graph.Easing(-Left - 300, 0, 20, frame_, -100) : 0), BandTop + BandHeight - 2);
        DrawPrizes(g, Left, BandTop - 35);
        switch (state_)
        {
            case STATE_ENDING:
                DrawResult(g);
                break;
            case STATE_BONUS_CHANCE:
                DrawBonusChance(g);
                break;
            // The picture emerges from white during the first 10 frames. The pattern both computes
            // the alpha and skips the fill once it has reached 0.
            case STATE_STARTING when Graph.Easing(255, 0, 10, frame_) is var alpha and > 0:
                Fill(g, 255, alpha, 255 - alpha, 0, Height);
                break;
        }
    }

    /// <summary>Covers a strip of the whole width with black or white.</summary>
    private static void Fill(Graphics g, int brightness, int alpha, int rest, int y, int height)
    {
        // alpha weighs the new colour and rest what is already there. With rest = 255 - alpha the
        // two are blended; with rest = 255 the colour is added on top, which only brightens.
        g.PushRenderMode(Graphics.OP_ADD, alpha, rest);
        g.SetColor(brightness, brightness, brightness);
        g.FillRect(0, y, Width, height);
        g.PopRenderMode();
    }

    private void DrawResult(Graphics g)
    {
        // middle is half the field's height, not a place on the screen, so top has to be added
        // wherever it is used.
        int top = BandTop, middle = BandHeight / 2, alpha = Graph.Easing(0, 255, 30, frame_, 80);
        // The title and the falling paper start or end outside the field; the clip keeps them off
        // the strips and bars.
        g.PushClip(0, top, Width, BandHeight);
        if (result_ == BattleResult.Victory)
        {
            // Adds white to the full picture, whereas the defeat below blends towards black.
            Fill(g, 255, alpha, 255, top, BandHeight);
            if (frame_ > FlashFrames)
            {
                DrawHome(g, top, brightness: 255);
                DrawPaper(g, top);
            }
            // The title rises from 72 dots below the field and stands in the middle at frame 80,
            // the same frame to which UpdateEnding jumps on an early tap.
            apdat_.resCom2.DrawSebAnchor(g, Width / 2, top + Graph.Easing(BandHeight + 72, middle, 40, frame_ - 40, 80), ResCom2.Victory, Center);
        }
        else
        {
            Fill(g, 0, alpha, 255 - alpha, top, BandHeight);
            if (frame_ > FlashFrames)
            {
                DrawHome(g, top, brightness: 0);
                // Laid over the home scene before DrawDefeat, so that the dusk doesn't cover the
                // picture with the title.
                Lib.FillAlpha(g, dusk_, 0, top, Width, BandHeight, 150);
            }
            DrawDefeat(g, top + Graph.Easing(-72, middle, 30, frame_ - 40, 80));
        }
        if (frame_ > WordsFrame)
        {
            DrawParty(g, top + BandHeight - (result_ == BattleResult.Victory ? WinnersFeet : LosersFeet));
            g.PushFont(10);
            g.SetColor(AppData.ColorWhite);
            string words = result_ == BattleResult.Victory ? "Well fought! Everybody talks at once."
                : "They'll be home by supper.<br>Rest, train, and go again.";
            // Split only after translating, so each language decides on its own number of lines.
            string[] lines = Language.LT(words).Split("<br>");
            for (int i = 0; i < lines.Length; i++)
            {
                // Counts up from the lower edge: two lines are centred 24 and 12 dots above it, a
                // single one 12 dots above it.
                int y = top + BandHeight - 12 * (lines.Length - i);
                g.DrawStringBold(lines[i], Width / 2, y, AppData.ColorBlack, Center);
            }
            g.PopFont();
            apdat_.resCom.DrawSeb(g, Width / 2 + 100, top + BandHeight - 18, ResCom.NextMarker);
        }
        g.PopClip();
        // The whole field is registered for touches from the first frame of the ending, not only
        // once the words are there.
        GameView.AddTouch(g, GameView.ID_DLGCMD, 0, top, Width, BandHeight, 0, opt: null);
    }

    /// <summary>
    /// The team's welcome at home. It's drawn opaque from the start, below black or white that fades away: half transparent layers would be seen through one
    /// another.
    /// </summary>
    private void DrawHome(Graphics g, int top, int brightness)
    {
        ResourceManager res = apdat_.resEvent;
        // Counted from the end of the flash: 0 at frame 32, 255 at frame 52.
        int bottom = top + BandHeight, alpha = Graph.Easing(0, 255, 20, frame_ - FlashFrames, 80);
        g.FillRect(0, top, Width, BandHeight, sky_);
        // The clouds are the upper left part of this picture.
        Lib.DrawAcross(g, res.GetImage(ResEvent.Images.StripNormalPicture), Left, bottom - 204, 0, 0, CloudsWidth, 118);
        // The back layer has to come before the front layer, and both after the clouds.
        res.DrawSebAcross(g, Left, bottom, ResEvent.WelcomeBack);
        res.DrawSebAcross(g, Left, bottom, ResEvent.WelcomeFront);
        if (result_ == BattleResult.Victory) Lib.DrawAcross(g, res.GetImage(ResEvent.Images.BannerPicture), Left, top, 0, 0, StripWidth, GarlandHeight);
        // The cover gets the weight the home scene still lacks: at alpha 51, the cover counts 204
        // and the scene 51. brightness must match the flash that came before, 255 or 0, or the
        // picture would jump.
        if (alpha < 255) Fill(g, brightness, 255 - alpha, alpha, top, BandHeight);
    }

    private void DrawPaper(Graphics g, int top)
    {
        // One piece for every 12 dots of width, 20 on a width of 240. Example for piece 3 in a
        // field 100 high: 9 * 0.618 = 5.562, the fraction gives height 56, and being odd it falls
        // 3 dots per frame, even ones 2. The remainder by BandHeight brings a piece that leaves
        // below back in at the top.
        for (int i = 0; i < Width / PaperRoom; i++)
        {
            // Each piece falls at its own place. The square scatters their heights: with a plain multiple of i they'd fall in rows.
            int sway = (int)(6 * Math.Sin((frame_ + 17 * i) / 9.0)), y = ((int)(i * i * 0.618 % 1 * BandHeight) + frame_ * (2 + i % 2)) % BandHeight;
            // The shifted frame keeps neighbouring pieces from turning in step.
            apdat_.resEvent.DrawSebEx(g, i * PaperRoom + sway, top + y, ResEvent.Confetti, frame_ + 5 * i, layer: i % 5);
        }
    }

    /// <summary>The picture after a defeat: the town at dusk. Only the word that is part of the picture stays bright.</summary>
    private static void DrawDefeat(Graphics g, int y)
    {
        // Only the last frame of the animation is used, as a still picture; its bounding box gives
        // the width (index 2) and height (index 3) for everything below.
        int last = apdat_.resCom2.GetMaxFrame(ResCom2.Defeat) - 1;
        short[] picture = apdat_.resCom2.seb[ResCom2.Defeat].GetBoundingRect(last);
        // The card sticks out 4 dots on each side of the picture and forms its border.
        Lib.FillBox2(g, (Width - picture[2]) / 2 - 4, y - picture[3] / 2 - 4, picture[2] + 8, picture[3] + 8, AppData.ColorBlack, postcard_);
        apdat_.resCom2.DrawSebAnchor(g, Width / 2, y, ResCom2.Defeat, last, Center);
        // Where the bright word lies, measured from the picture's upper left corner. These numbers
        // and the small patches further down belong to this one picture and must change with it.
        const int wordX = 58, wordY = 6, wordWidth = 76, wordHeight = 18;
        (int left, int top, int width, int height) = ((Width - picture[2]) / 2, y - picture[3] / 2, picture[2], picture[3]);
        // Four pieces surround the word: above, left, right and below. They must not overlap,
        // since a spot covered twice would be darker than its surroundings.
        Darken(0, 0, width, wordY);
        Darken(0, wordY, wordX, wordHeight);
        Darken(wordX + wordWidth, wordY, width - wordX - wordWidth, wordHeight);
        Darken(0, wordY + wordHeight, width, height - wordY - wordHeight);
        // Also darkens the sky between the letters of the word that is part of the picture.
        Darken(90, 18, 4, 6);
        // These patches lie inside the word's rectangle (58 to 134 across, 6 to 24 down), so they
        // don't meet the four pieces around it.
        Darken(120, 12, 2, 12);
        Darken(130, 12, 4, 12);

        void Darken(int x, int dy, int w, int h) => Lib.FillAlpha(g, dusk_, left + x, top + dy, w, h, 120);
    }

    /// <summary>Those who won jump for joy; those who lost sit down together.</summary>
    private void DrawParty(Graphics g, int y)
    {
        // Those who still stand come first, so that they're in the picture even if there isn't room for all.
        Entity[] people = [.. OwnTeam.Member.Entities.Where(member => member is { isDestroyed: false, hasHuman: true, hasEquip: true })
            .OrderByDescending(member => Param.GetValue(member, Param.HP) > 0).Take(Width / PartyStep - 1)];
        bool won = result_ == BattleResult.Victory;
        for (int i = 0; i < people.Length; i++)
        {
            // Centres the row: three people stand at -26, 0 and 26 from the middle, two at -13 and
            // 13.
            int x = Width / 2 + (2 * i - people.Length + 1) * PartyStep / 2;
            // The stool is drawn first so that the sitter covers it.
            if (!won) apdat_.resCom.DrawSebEx(g, x, y + 7, ResCom.PartyStool, frame: -1, anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
            // Neighbours look in different directions and are 4 frames apart, so that they don't
            // move as one.
            SubForm.DrawHuman(g, people[i], x, y, 0, won ? ResChara.Celebrate : ResChara.Sit, i % 2 == 0 ? AppData.DIR_RIGHT : AppData.DIR_DOWN,
                frame_ + 4 * i);
        }
    }

    /// <summary>The name of the bonus shoots across the battlefield on a band of rays.</summary>
    private void DrawBonusChance(Graphics g)
    {
        int middle = BandTop + BandHeight / 2;
        // The height of the band in percent: it opens within 5 frames, stays at 100 until frame 50
        // and closes by frame 60, when UpdateBonusChance moves on.
        int height = frame_ <= 50 ? Graph.Easing(0, 100, 5, frame_, -100) : Graph.Easing(100, 0, 10, frame_ - 50, 80);
        // At first the rays start 40 dots to the left of the figure and travel in with it; from
        // frame 6 on they start at the screen's edge.
        int left = frame_ < 6 ? GetBonusX(frame_) - 40 : 0;
        g.SetColor(255, 64, 0);
        for (int edge = -35; edge < 35; edge++)
        {
            // Half a sine wave makes the band strongest in the middle (96) and lets it fade out
            // above and below. At edge -35 the result is 0, and the line is skipped.
            int alpha = (int)(Math.Sin((edge + 35) * Math.PI / 70) * 96);
            if (alpha == 0) continue;
            int y = middle + edge * height / 100;
            g.PushRenderMode(Graphics.OP_ADD, alpha, 255);
            g.DrawLine(left, y, left + Width + 40, y, Lib.Random(1, 3));
            g.PopRenderMode();
        }
        // The figure leaves a trail: it is drawn where it was in the last ten frames, oldest and
        // faintest first. i = 9 is the current frame with alpha 255 and covers the others.
        for (int i = 0; i < 10; i++)
        {
            int alpha = Graph.Easing(10, 255, 9, i, -80);
            g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
            apdat_.resBattle.DrawSebAnchor(g, GetBonusX(i + frame_ - 9), middle, ResBattle.BonusFigure, Center);
            g.PopRenderMode();
        }
        g.PushFont(20);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(
            Language.LT(Define.BOSS_BATTLE_BONUS_CHANCE_NAMES[bonusChance_]), GetBonusX(frame_) + 27, middle, AppData.ColorGray,
            Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
    }

    /// <summary>
    /// The horizontal path of the bonus figure: it rushes in from the right until frame 5, drifts
    /// from Left + 40 towards Left until frame 50, then shoots out to the left. It depends on the
    /// frame alone, so the trail can ask for earlier positions.
    /// </summary>
    private static int GetBonusX(int frame) => frame switch
    {
        < 6 => Graph.Easing(Width, Left + 40, 5, frame, 80),
        <= 50 => Left + Graph.Easing(40, 0, 50, frame - 5),
        _ => Graph.Easing(Left, -Width, 10, frame - 50, -100),
    };

    private static string GetMembersText(Team team)
    {
        Entity[] members = team.Member.Entities;
        // Having health isn't enough: a member must also be standing according to FighterSystem.
        // The total next to it counts the whole array, so with two of five fallen the bar says 3 /
        // 5.
        int standing = Array.FindAll(
            members, member => member.IsAlive() && Param.GetValue(member, Param.HP) > 0 && FighterSystem.IsStanding(member)).Length;
        // The values for the placeholders go in as one string, each ended by a tab.
        return Language.LT("<0> / <1>", standing + "\t" + members.Length + "\t");
    }

    private void DrawOpponentBar(Graphics g, int x, int y)
    {
        apdat_.resBattle.DrawSeb(g, x, y, ResBattle.TeamBars, 0);
        DrawLeader(g, OpponentTeam, x + 3, y + 3, Direction.DOWN);
        g.PushFont(8);
        g.SetColor(AppData.ColorWhite);
        DrawLine(4, Language.LT("平均Lv"), GetAverageLevel().ToString());
        DrawLine(14, Language.LT("ﾒﾝﾊﾞｰ"), GetMembersText(OpponentTeam));
        // In a fight against another player the third line is the ID, and the strength is shown
        // only when there is no ID (-1).
        if (isPvP_ && apdat_.sysSave.ints![AppData.SYSSAVEI_LAST_PVP_FRIEND_ID] is var id and not -1)
            DrawLine(24, "ID:", AppData.Comma(id));
        else DrawStrength(g, OpponentTeam, x + 27, y + 26);
        g.PopFont();

        // The name starts at the left edge of the text area, and the value ends at its right edge,
        // however long it is.
        void DrawLine(int dy, string name, string value)
        {
            g.DrawString(name, x + 27, y + dy, TopLeft);
            g.DrawString(value, x + 97, y + dy, TopRight);
        }
    }

    /// <summary>The team's leader, as far as the picture fits into the bar.</summary>
    private void DrawLeader(Graphics g, Team team, int x, int y, int dir)
    {
        // Without a living entity as leader the place in the bar stays empty.
        if (team.Member.Leader is not { isDestroyed: false } leader) return;
        const int width = 23, height = 27;
        // Cuts off what is larger than the 23 by 27 window. A human is drawn 8 dots lower than a
        // monster, so the feet fall outside it.
        g.PushClip(x, y, width, height);
        if (leader.hasMonster)
            SubForm.DrawMonsterEx(g, leader.monster.data, x + width / 2, y + height, 0, dir, frame_, M_SizeScale: 75, L_SizeScale: 50, XL_SizeScale: 25);
        else if (leader is { hasHuman: true, hasEquip: true })
            SubForm.DrawHuman(g, leader, x + width / 2, y + height + 8, 0, ResChara.Wait, dir, frame_);
        g.PopClip();
    }

    /// <summary>What's left of a team's health, all together.</summary>
    private static void DrawStrength(Graphics g, Team team, int x, int y)
    {
        (long left, long full) = (0, 0);
        // Members that aren't alive are left out of both sums, and health below 0 counts as 0, so
        // one member can't reduce what the others have.
        foreach (Entity member in team.Member.Entities)
            if (member.IsAlive()) (left, full) = (left + Math.Max(Param.GetValue(member, Param.HP), 0), full + Param.GetMaxValue(member, Param.HP));
        // Multiplied before dividing, in long, so that the fraction isn't lost. With 30 of 120
        // left the bar is 70 * 30 / 120 = 17 dots wide, and as 3 * 17 < 70 it has the colour for
        // low. An empty team has full = 0 and gets no bar instead of a division by zero.
        int width = full == 0 ? 0 : (int)(StrengthWidth * left / full);
        g.FillRect(x - 1, y - 1, StrengthWidth + 2, 6, AppData.ColorBlack);
        g.FillRect(x, y, width, 4, 3 * width < StrengthWidth ? low_ : healthy_);
    }

    private static readonly int postcard_ = Graphics.GetColorOfRGB(222, 205, 178), sky_ = Graphics.GetColorOfRGB(87, 171, 227),
        dusk_ = Graphics.GetColorOfRGB(24, 20, 72), healthy_ = Graphics.GetColorOfRGB(99, 214, 106),
        low_ = Graphics.GetColorOfRGB(236, 92, 70);

    private int GetAverageLevel()
    {
        Entity[] monsters = Array.FindAll(OpponentTeam.Member.Entities, e => e is { isDestroyed: false, hasMonster: true, hasEnemy: true });
        // Integer division rounds down: levels 4 and 7 give 5. Without any monsters the level is
        // 0.
        return monsters.Length == 0 ? 0 : monsters.Sum(monster => monster.monster.level) / monsters.Length;
    }

    /// <summary>
    /// x and y are the lower right corner, so all offsets are subtracted.
    /// </summary>
    private void DrawOwnBar(Graphics g, int x, int y)
    {
        apdat_.resBattle.DrawSebAnchor(g, x, y, ResBattle.TeamBars, 1, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        DrawLeader(g, OwnTeam, x - 96, y - 31, Direction.RIGHT);
        g.PushFont(8);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(Language.LT("ﾒﾝﾊﾞｰ"), x - 70, y - 31, TopLeft);
        g.DrawString(GetMembersText(OwnTeam), x - 3, y - 31, TopRight);
        DrawStrength(g, OwnTeam, x - StrengthWidth - 4, y - 17);
        g.PopFont();
    }

    /// <summary>A strip has its slots in the middle; beside them it goes on without slots to the edges of the screen.</summary>
    private static void DrawStrip(Graphics g, int x, int y, int seb)
    {
        // When the picture or its sprite isn't there, the strip is left out and the caller goes on
        // with its buttons or prizes.
        if (apdat_.resBattle.GetImage(seb, 0, 0) is not { } picture || apdat_.resBattle.seb[seb].GetSprite(0, 0) is not { } cell) return;
        (int u, int v, int h) = (cell[Seb.SP_U], cell[Seb.SP_V], cell[Seb.SP_H]);
        // The sprite holds the 240 dots with slots first and the plain continuation to the right
        // of them. The continuation is placed by Left, not by x, so it stays put while the middle
        // part slides in.
        Lib.DrawAcross(g, picture, Left + StripWidth, y, u + StripWidth, v, cell[Seb.SP_W] - StripWidth, h);
        g.DrawImage(picture, x, y, u, v, StripWidth, h);
    }

    private void DrawCommands(Graphics g, int x, int y)
    {
        DrawStrip(g, x, y, ResBattle.CommandStrip);
        // During the ending the empty strip remains, but there is nothing to press.
        if (state_ == STATE_ENDING) return;
        for (int i = 0; i < commandList_.Count; i++) DrawCommand(g, commandList_[i], x + 22 + 38 * i, y + 2, i);
        // The index is not used for giving up: DrawCommand returns before it gets to it.
        if (CanGiveUp) DrawCommand(g, giveUp_, x + 198, y + 3, index: -1);
    }

    private static void DrawCommand(Graphics g, Command command, int x, int y, int index)
    {
        // Giving up has no item behind it, so this must return before dataId is looked up. Its
        // button sends a key instead of an index.
        if (command.type == Command.Type.GiveUp)
        {
            DrawButton(g, x, y, GameView.VALUE_KEY | GameView.KEYID_USER1, dark: false);
            g.PushFont(10);
            SubForm.DrawInk(g, Language.LT(command.name), x + 20, y + 20, Center);
            g.PopFont();
            return;
        }
        ItemData item = Data.itemData[command.dataId];
        int stock = apdat_.GetItemStock(null, item);
        // The index travels in the button's value, so it must be the command's place in
        // commandList_. Without stock the button is dark and the icon half transparent.
        DrawButton(g, x, y, GameView.VALUE_UI_BUTTON | index, stock < 1);
        int alpha = stock == 0 ? 128 : 255;
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        SubForm.DrawItemIcon(g, x + 21, y + 18, item, Center);
        g.PopRenderMode();
        apdat_.DrawNumImage(
            g, "x" + stock, ResCom.DigitsMedium, x + 36, y + 37, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        if (stock > 0) apdat_.resCom.DrawSeb(g, x + 15, y - 3, ResCom.NextMarker);
    }

    private static void DrawButton(Graphics g, int x, int y, int value, bool dark) => apdat_.resBattle.DrawTouchButton(
        g, GameView.ID_BUTTON, x, y, ResBattle.CommandButton, 0, value, TopLeft, dark: dark);

    private void DrawPrizes(Graphics g, int x, int y)
    {
        DrawStrip(g, x, y, ResBattle.PrizeBar);
        // Only the first ten fit; with 13 prizes, "+3" is written at the left end.
        for (int i = 0; i < Math.Min(prizes_.Count, PrizesShown); i++) DrawPrize(g, prizes_[i], x + 16 + 23 * i, y);
        if (prizes_.Count <= PrizesShown) return;
        g.PushFont(7);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(Language.LT("+<0>", prizes_.Count - PrizesShown), x + 4, y + 6, TopLeft);
        g.PopFont();
    }

    private static void DrawPrize(Graphics g, Prize prize, int x, int y)
    {
        // Experience uses paramId and value, a treasure only dataId, so the type must be checked
        // before either is read.
        if (prize.type == PrizeType.Exp)
        {
            SubForm.DrawParameterIcon(g, x - 7, y + 14, prize.paramId);
            apdat_.DrawNumImage(g, prize.value, ResCom.DigitsSmall, x, y + 27, Graphics.ANCHOR_CENTER);
        }
        else
            apdat_.resMaterial.DrawSebImg(g, x - 1, y + 28, ResMaterial.Box, 0, Data.treasureData[prize.dataId].img, anchor: 0);
    }
}
