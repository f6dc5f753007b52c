using game.friend;
using model.battle;
using model.conquest;
using system;
using system.friend;

namespace form;

/// <summary>Who goes to conquer a cave or a boss. Each town keeps its own party.</summary>
[Menu(SubForm.TYPE_CONQUEST_MEMBER_SELECT, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_BASE)]
public sealed class ConquestMemberSelect(Conquest? conquest = null) : PartyMenu
{
    /// <summary>The upper edge of the boxes that count the members, above the heads of the party.</summary>
    private const int BoxTop = 49;

    private static readonly int helperOuter_ = Lib.GetColorOfRGB(239, 197, 110, 192), helperInner_ = Lib.GetColorOfRGB(248, 219, 164, 192),
        helperFill_ = Lib.GetColorOfRGB(255, 200, 118, 192), helperPlace_ = Graphics.GetColorOfRGB(225, 170, 88),
        helperPlaceInner_ = Graphics.GetColorOfRGB(248, 219, 164), costBorder_ = Graphics.GetColorOfRGB(213, 153, 44),
        costFill_ = Graphics.GetColorOfRGB(45, 48, 66), townBarBorder_ = Graphics.GetColorOfRGB(93, 56, 27),
        townBarFill_ = Lib.GetColorOfRGB(255, 217, 93, 210), partyVeil_ = Lib.GetColorOfRGB(255, 255, 255, 128);

    private List<int> friendIds_ = [];
    private readonly Conquest? conquest_ = conquest;
    private int shown_, proposed_;

    private bool IsEndless => conquest_ is DungeonConquest { isEndlessDungeon: true };

    private bool HasHelper => apdat_.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] >= 1;

    protected override int WayOut => IsEndless ? 0 : Canvas.KEY_USER4;

    /// <summary>Without a party the focus frame begins at the button that chooses one, with a party at the button that sends it off.</summary>
    public override long FirstTouch => TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | (Party.Count > 0 ? KEY_BIT_USER1 : KEY_BIT_USER2));

    /// <summary>The buttons of this menu pay without another question, so a press counts only after the player has had time to read.</summary>
    public override bool IsAsking => true;

    protected override void OnInit()
    {
        conquest_!.maxMembersNum = conquest_ is BossConquest ? BossConquestSystem.GetMaxMembersNum() : DungeonConquestSystem.GetMaxMembersNum();
        shown_ = Towns.currentIndex;
        // Against a landlord the choice of the town decides the fight, so the strongest one is proposed.
        if (conquest_ is BossConquest) Towns.SetCurrentTown(Towns.towns.MaxBy(CountStrength));
        TownIndex = proposed_ = Towns.currentIndex;
        entitiesList_ = CreateParties();
        friendIds_ = [];
        if (IsEndless) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_MODORU);
    }

    /// <summary>The map goes on with the town that it showed, unless the player has chosen another one.</summary>
    protected override void OnFinish()
    {
        if (Towns.currentIndex == proposed_) Towns.SetCurrentTown(shown_);
    }

    /// <summary>The strength of the best party that a town has now.</summary>
    private long CountStrength(Entity town) => TownSystem.GetResidents(world_, town, inFrined: false)
        .Where(e => DungeonConquestSystem.CanJoin(e, isFriend: false)).Select(GetPresentStrength).OrderDescending().Take(conquest_!.maxMembersNum).Sum();

    public int CalcTotalConquestCost(bool isEndless) => Conquest.CalcCost(isEndless ? null : conquest_, Towns.towns[TownIndex], Party, friendIds_);

    protected override void OnUpdate()
    {
        // The right and left keys change the town. If there's only one town, they lead from button to button instead.
        bool hasChoice = Towns.townsCount > 1;
        if (hasChoice && canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) TownIndex = Towns.SelectNextTown();
        else if (hasChoice && canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) TownIndex = Towns.SelectPrevTown();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1))
        {
            if (Party.Count > 0) apdat_.PayCost(CalcTotalConquestCost(IsEndless), AppData.CURRENCY_STAMINA, _ => StartConquest());
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            // Players who come back from the list of residents with a party want to set out: the focus frame then begins at the button for that.
            view_.LeaveFocus();
            apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT, members: Party, conquest: conquest_, townSwitch: IsEndless));
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) apdat_.Push(CreateFriendCallSelect(friendIds_, conquest_!));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER4)) Pop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER5)) AskToBlockBoss();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void AskToBlockBoss()
    {
        if (conquest_ is not BossConquest boss) return;
        apdat_.Push(MakeDialog(LT(Define.CLOSE_AREA_DIALOG_TEXT), LT("いいえ\t塞ぐ"), method: result =>
        {
            if (result != Yes) return;
            Pop();
            world_.GetSystem<AreaSystem>().CloseArea(boss.areaDataId);
        }));
    }

    /// <summary>Called once the stamina is paid.</summary>
    private void StartConquest()
    {
        Conquest conquest = conquest_!;
        Entity town = Towns.towns[TownIndex];
        if (IsEndless) world_.GetSystem<DungeonConquestSystem>().AddConquestTable((DungeonConquest)conquest);
        conquest.SetParty(town, Party, friendIds_);
        foreach (int friendId in friendIds_) GameFriendManager.GetInstance().SetFriendLastConquestTime(friendId, AppData.GetTimeMillis());
        if (conquest is BossConquest boss)
        {
            Action? upload = CreateTeamUpload(conquest);
            world_.GetSystem<BossConquestSystem>().StartConquest(boss);
            if (upload == null) apdat_.Push(CreateBossConquestDeparture(conquest));
            else Connect(upload, () => apdat_.Push(CreateBossConquestDeparture(conquest)));
        }
        else world_.GetSystem<DungeonConquestSystem>().StartConquest((DungeonConquest)conquest);
        apdat_.ReserveAutoSave();
        Pop();
    }

    /// <summary>
    /// Answers a method that sends the party to the arena's server. Null if the party isn't the strongest so far, or if the arena isn't open yet.
    /// </summary>
    private Action? CreateTeamUpload(Conquest conquest)
    {
        Entity[] members = [.. conquest.EnumerateMembers().Where(member => member is { isDestroyed: false }).Cast<Entity>()];
        if (members.Length == 0 || !IsArenaOpen) return null;
        return CreateTeamUpload([.. members, .. members.SelectMany(MonsterSystem.SearchAllyMonstersInHouse)]);
    }

    private bool IsArenaOpen => Data.areaData.ElementAtOrDefault(Define.ARENA_AREA_NUMBER) is { } area
        && world_.GetSystem<AreaSystem>().GetAreaState(area) == AreaData.STATE_EXPLORED;

    /// <inheritdoc cref="CreateTeamUpload(Conquest)"/>
    private Action? CreateTeamUpload(Entity[] team)
    {
        int power = (int)Math.Min(team.Sum(member => (long)ResidentEvaluation(member)), int.MaxValue);
        if (power <= apdat_.save.ints![AppData.SAVEI_PVP_HIGHEST_POWER]) return null;
        byte[] data = new TeamMember(team[0], team).UploadSerialize();
        return () =>
        {
            bool sent = GameNetwork.GetInstance().SendPvPTeamData(data);
            if (sent) apdat_.save.ints![AppData.SAVEI_PVP_HIGHEST_POWER] = power;
            if (Config.DEBUG) Log.Info(sent ? "メンバーデータ送信成功" : "メンバーデータ送信失敗");
        };
    }

    /// <summary>In the picture of the departure, the ruler, friends, monsters and guests follow the party.</summary>
    public SubForm CreateBossConquestDeparture(Conquest conquest)
    {
        Entity[] members = [.. conquest.EnumerateMembers().Where(member => member is { isDestroyed: false }).Cast<Entity>()];
        Entity? king = members.FirstOrDefault(IsRuler);
        List<Entity> supporters = king == null ? [] : [king];
        foreach (int friendId in conquest.friendIds ?? [])
            if (MyFriend.GetInstance().IsFriend(friendId) && GetFriendCharacter(friendId) is { } friend)
                supporters.Add(friend);
        supporters.AddRange(members.SelectMany(MonsterSystem.SearchAllyMonstersInHouse));
        if (conquest.town is { } town) supporters.AddRange(world_.GetSystem<VisitorSystem>().SearchStayingAdventurers(town));
        return CreateDeparture(DEPARTURE_MODE_CONQUEST, members.Where(member => member != king), supporters);
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        bool isEndless = IsEndless;
        int left = HasHelper ? 17 : 59, cost = CalcTotalConquestCost(isEndless);
        if (isEndless)
        {
            apdat_.SetOffsetPosCenter(g, 236, 216);
            apdat_.resCom.DrawSeb(g, 0, 0, ResCom.DungeonWindow);
            g.DrawString2(((DungeonConquest)conquest_!).dungeon?.mapChip.data.name ?? "", 120, 8, Graphics.ANCHOR_CENTER, Lib.WHITE);
            apdat_.resCom.DrawSeb(g, 3, 45, ResCom.EndlessBackdrop);
            g.DrawString2(LT("最高記録 B<0>F", apdat_.save.ints![AppData.SAVEI_BEST_ENDLESS_DUNGEON] + 1), 120, 28, Graphics.ANCHOR_CENTER, Lib.WHITE);
        }
        else
        {
            DrawWindow(g, LT("討伐に出発"));
            DrawAssistCaption(g, LT("ﾒﾝﾊﾞｰを選んで出発しましょう"), 9, 28);
            DrawPanelBox(g, 12, 46, 212, 142);
            if (apdat_.resEvent.GetImage(ResEvent.Images.StripNormalPicture) is { } picture) g.DrawImage(picture, 14, 48, 16, 0, 208, 118);
            Lib.FillAlpha(g, partyVeil_, 14, 48, 208, 118);
        }
        DrawMemberBox(g, left, BoxTop, Party.Count, conquest_!.maxMembersNum, KEY_BIT_USER2);
        if (HasHelper)
        {
            Lib.FillBox3(g, 138, BoxTop, 80, 37, helperOuter_, helperInner_, helperFill_);
            DrawBoxLabels(g, LT("フレンド選択"), friendIds_.Count + " / 1", 178, BoxTop + 5);
            GameView.AddTouch(g, GameView.ID_KEYCLICK, 138, BoxTop, 80, 37, GameView.VALUE_KEY | KEY_BIT_USER3);
        }
        DrawLandlord(g);
        DrawMemberPlaces(g);
        // A touch on the party opens the list of members, too. Where the town below the party can't be changed, a touch on that does the same.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 14, 99, 208, !IsEndless && Towns.townsCount == 1 ? 87 : 56, GameView.VALUE_KEY | KEY_BIT_USER2);
        DrawStaminaGauge(g, isAlone: false);
        if (isEndless) DrawChallengeButton(g, cost, KEY_BIT_USER1);
        else
        {
            DrawStaminaBox(g, cost, left + 20, BoxTop + 37, 80, 12, costBorder_, costFill_);
            DrawSendingTown(g);
            DrawKeyButton(g, LT("ｷｬﾝｾﾙ"), 15, 189, Canvas.KEY_USER4);
            DrawButton2(g, LT("出発"), 125, 189, Canvas.KEY_USER1, enabled: Party.Count > 0);
        }
        if (conquest_ is BossConquest) DrawBlockButton(g);
    }

    /// <summary>The landlord and its level. If the party has a place for a friend's character, there's only room for the level.</summary>
    private void DrawLandlord(Graphics g)
    {
        if (conquest_ is not BossConquest { boss: { isDestroyed: false, hasMonster: true } boss }) return;
        (int x, int y) = HasHelper ? (204, 94) : (35, 143);
        g.PushClip(14, 48, 208, 107);
        if (!HasHelper)
            DrawMonsterEx(g, boss.monster.data, x - 2, y - 3, ResMonster.MonsterWalk, Direction.RIGHT, loopCounter_, S_SizeScale: 70, XL_SizeScale: 40);
        EnemyBaseSystem.DrawLevelBox(g, boss.monster.level, x, y);
        g.PopClip();
    }

    private void DrawMemberPlaces(Graphics g)
    {
        int friendPlaces = HasHelper ? 1 : 0, places = Math.Min(conquest_!.maxMembersNum + friendPlaces, friendPlaces + 2 * MembersInRow);
        int left = (HasHelper ? 92 : 138) - 12 * Math.Min(places, MembersInRow);
        // With a second row the members are drawn higher, so that both rows fit in between the boxes above and the town below.
        int top = places - friendPlaces > MembersInRow ? -7 : 0;
        g.PushClip(5, 48, 213, 138);
        for (int i = 0; i < places - friendPlaces; i++)
        {
            int x = left + 24 * (i % MembersInRow), y = top + 19 * (i / MembersInRow);
            apdat_.resCom.DrawSebEx(g, x, 142 + y, ResCom.PartyStool, frame: -1, anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
            if (i < Party.Count) DrawHuman(g, Party[i], x, 135 + y, 0, ResChara.Sit, Direction.DOWN, loopCounter_);
        }
        if (HasHelper)
        {
            g.DrawRect2(160, 110, 36, 44, helperPlace_);
            g.DrawRect2(161, 111, 34, 42, helperPlaceInner_);
            if (friendIds_ is [not -1 and var friendId, ..] && GetFriendCharacter(friendId) is { } friend)
                DrawHuman(g, friend, 178, 148, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        }
        g.PopClip();
    }

    private void DrawSendingTown(Graphics g)
    {
        Entity town = Towns.towns[TownIndex];
        Lib.FillBox3(g, 13, 156, 210, 30, townBarBorder_, Lib.WHITE, townBarFill_);
        g.DrawString2(town.town.name, 39, 171, LeftMiddle, AppData.ColorBlack);
        g.DrawString2(LT("住民 <0>人", TownSystem.CountResidents(world_, town)), 197, 171, RightMiddle, AppData.ColorBlack);
        if (Towns.townsCount > 1)
            DrawArrowLR(g, 171, 178, 18, Graphics.ANCHOR_MIDDLE, GameView.VALUE_KEY | KEY_BIT_LEFT, GameView.VALUE_KEY | KEY_BIT_RIGHT);
        else GameView.AddTouch(g, GameView.ID_KEYCLICK, 13, 156, 210, 30, GameView.VALUE_KEY | KEY_BIT_USER2);
    }

    private void DrawBlockButton(Graphics g)
    {
        int y = KeysBelow;
        PushColumn(g);
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 3, y + 1, ResCom.ButtonSquare, 0, GameView.VALUE_KEY | KEY_BIT_USER5, TopLeft);
        TextLayout.Draw(g, LT("一旦<br>塞ぐ"), 8, y + 6, 38, 25, AppData.ColorBlack, 2, anchor: Centre);
        g.PopOrigin();
    }
}
