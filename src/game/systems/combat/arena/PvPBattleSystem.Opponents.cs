/*
 * Brings one opponent at a time from the server to the map, where the player can challenge them.
 * SetNextRandomPvPData fills the NextRand slot; once nobody stands on the map and the wait is
 * over, Update moves that record to the Random slot and builds the entity and the team from it.
 * DrawDynamic then shows the opponent with a button, and OnButtonTouch opens the arena for it.
 * ClearRandomPvPEntity ends the visit and restarts the wait.
 */
using model.battle;
using system;
using system.form;

namespace ecs;

// The opponent who waits somewhere on the map.
public sealed partial class PvPBattleSystem
{
    public const int PVP_GENERATION_INTERVAL_FRAME = Define.PVP_GENERATE_INTERVAL_MINUTE * 60 * Define.UPDATES_PER_SECOND;

    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const int Candidates = 4;
    private const int ButtonValue = 30;
    private const int FigurePose = 12;
    private const int BoxWidth = 60;

    /// <summary>
    /// Drives only the animation, whereas frame measures the wait and is saved with the world.
    /// </summary>
    private int loopCounter;
    private int frame;
    private Entity? randomArenaEntity;
    /// <summary>
    /// Lets the first opponent after Init appear without a wait.
    /// </summary>
    private bool isFirstGeneration = true;

    /// <summary>Looks for the next opponent on the server.</summary>
    public void SetNextRandomPvPData()
    {
        if (PvPCacheData[(int)PvPCache.NextRand].IsAlive) return;
        // Stays null if the search delivers nothing; TakeNextOpponent takes that as an empty list.
        List<PvPUserData>? found = null;
        // The search runs beside the game; its result is taken over when the screen closes.
        apdat_.Show(ConnectForm.MakeConnectForm(
            () => found = GameNetwork.GetInstance().GetSearchPvPDataList(Candidates), 0, 0, onPop: _ => TakeNextOpponent(found)));
    }

    private void TakeNextOpponent(List<PvPUserData>? candidates)
    {
        // Each fitting candidate overwrites the one before, so the last one wins. With 7 in the
        // Random slot, the candidates 5, 7, 9 leave 9.
        foreach (PvPUserData candidate in candidates ?? [])
            if (candidate.friendId != PvPCacheData[(int)PvPCache.Random].friendId
                && candidate.friendId != PvPCacheData[(int)PvPCache.NextRand].friendId)
                PvPCacheData[(int)PvPCache.NextRand] = candidate;
    }

    public void FetchUsersPvPData()
    {
        usersPvPData = GameNetwork.GetInstance().FetchUsersPvPData();
        if (Config.DEBUG) Log.Info("ユーザの d2 = " + (usersPvPData != null ? 1 : 0));
    }

    public bool NeedsUpdate(int frameCount) => enabled_ && apdat_.CheckStartFlag(AppData.StartFlag.ArenaStart);

    public void Update(int frameCount)
    {
        // The remainder makes both counters return to 0 before they could overflow into negative
        // numbers.
        loopCounter = (loopCounter + 1) % int.MaxValue;
        frame = (frame + 1) % int.MaxValue;
        if (randomArenaEntity.IsAlive())
        {
            world_.GetSystem<RenderSystem>().InsertZSortObject(randomArenaEntity);
            return;
        }
        // Later opponents come only when frame is a multiple of the interval: with an interval of
        // 1000, a record that arrives at 1500 waits until 2000.
        if (!PvPCacheData[(int)PvPCache.NextRand].IsAlive
            || !isFirstGeneration && !Config.DEBUG && frame % PVP_GENERATION_INTERVAL_FRAME != 0)
            return;
        // The record is a struct, so this copies it and clearing NextRand leaves the copy intact.
        // Clearing before the generation keeps a broken record from being tried again.
        PvPCacheData[(int)PvPCache.Random] = PvPCacheData[(int)PvPCache.NextRand];
        PvPCacheData[(int)PvPCache.NextRand].Clear();
        try
        {
            GenerateRandomPvP();
        }
        catch (Exception error)
        {
            // What other players upload can't be trusted: an opponent who can't be created from it is dropped.
            randomArenaEntity?.Destroy();
            // The entity is created before the team is unpacked, so a failure there would
            // otherwise leave an opponent without a team on the map.
            randomArenaEntity = null;
            Log.Info("ランダム PvP 生成失敗", error);
        }
    }

    /// <summary>Puts the opponent somewhere outside the towns where no building stands.</summary>
    private void GenerateRandomPvP()
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        Location[] cells =
        [
            .. towns.EnumerateLocationsOutOfTownTerritory().Where(
                cell => MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true)?.mapChip.data.type is { } type and not MapChipData.TYPE_BUILDING),
        ];
        if (cells.Length == 0) return;
        // Both coordinates are then lowered by 1: the picked cell (5, 8) places the opponent at
        // (4, 7).
        Location cell = Random.Pick(cells);
        (int xi, int yi) = (cell.x - 1, cell.y - 1);
        randomArenaEntity?.Destroy();
        randomArenaEntity = world_.CreateEntity(EntityType.Base, isDraft: false)
            .AddPosition(xi * world_.map.stepX, 0, yi * world_.map.stepZ).AddCell(xi, yi)
            .AddSeb(AppData.RSRES_GAME, ResGame.ChallengerStand, 0, layer: -1).AddDepth(0, 0);
        randomArenaEntity.On(Entity.FLAG_NOT_SERIALIZE);
        isFirstGeneration = false;
        // Needs to be a reference, as the team and town would otherwise be written to a copy of
        // the struct and lost.
        ref PvPUserData opponent = ref PvPCacheData[(int)PvPCache.Random];
        opponent.dispTeam_ = new TeamMember(world_, opponent.data ?? [], isDraft: true);
        opponent.townId = towns.SearchNearestTown(xi, yi, limitsOfDistance: false)?.id ?? -1;
        Log.Info("ランダム PvP 生成");
    }

    /// <summary>Takes the opponent off the map, and begins the wait for the next opponent.</summary>
    public static void ClearRandomPvPEntity()
    {
        PvPBattleSystem arena = Current;
        arena.randomArenaEntity?.Destroy();
        arena.randomArenaEntity = null;
        // Counting from 0 makes the next multiple a full interval away.
        arena.frame = 0;
    }

    public bool NeedsDrawDynamic() => enabled_ && randomArenaEntity.IsAlive() && apdat_.CheckStartFlag(AppData.StartFlag.ArenaStart);

    public void DrawDynamic(Graphics g)
    {
        Pos pos = AppData.ToScreenPos(randomArenaEntity!, offsetsByCamera: true);
        // Moves the button and its label by one pixel every 10 updates; the figure and the name
        // plate use pos.y and stay still.
        int y = pos.y + loopCounter / 10 % 2;
        PvPUserData opponent = PvPCacheData[(int)PvPCache.Random];
        apdat_.resGame.DrawTouchButton(
            g, GameView.ID_BUTTON, pos.x, y - 32, ResGame.FacilityMenu, 0, ButtonValue, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM,
            dynamic: true);
        g.SetColor(AppData.ColorWhite);
        g.DrawText(Language.LT("対戦する"), pos.x - BoxWidth / 2, y - 48, BoxWidth, Center);
        if (opponent.dispTeam_.Leader is { hasHuman: true } leader)
            SubForm.DrawHuman(g, leader, pos.x - 28, pos.y + 6, 0, FigurePose, Direction.RIGHT, loopCounter);
        g.PushFont(10);
        apdat_.resCom.DrawSebAnchor(g, pos.x + 1, pos.y + 18, ResCom.TimerPlate, Center);
        g.DrawString(opponent.name, pos.x + 1, pos.y + 18, Center);
        g.PopFont();
    }

    public void OnButtonTouch(TouchEvent touch, Entity entity)
    {
        // Other buttons share ID_BUTTON, so the value has to match as well.
        if (enabled_ && touch.type == TouchEvent.TYPE_CLICK && touch.component is { id: GameView.ID_BUTTON, value: ButtonValue })
            SubForm.PushSubFormWithCheckVersionUp(SubForm.CreateRandomArena);
    }
}
