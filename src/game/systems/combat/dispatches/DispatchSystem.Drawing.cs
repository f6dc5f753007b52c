/*
 * Shows the dispatches on the map and turns touches on them into actions. Update moves
 * loopCounter_ on and hands the flags to the depth-sorted scene, while DrawDynamic draws the
 * numbers, plates and buttons and registers their touch areas. Such an area carries its kind in
 * the high bits of its value and a number in the low 16, which OnButtonTouch takes apart to find
 * the dispatch or explorer again. The price on the resume button and the price paid both come from
 * GetCostOfAll.
 */
using resource;

namespace ecs;

// Flags at the places that are explored, and buttons over the explorers.
public sealed partial class DispatchSystem
{
    private const int FlagObjectId = 6;
    private const int FlagHeight = 20;

    /// <summary>
    /// Only the update with frameCount 0 counts. LikelyGoal and LastOrder expire by loopCounter_ as
    /// well, so running this more often would shorten them.
    /// </summary>
    public bool NeedsUpdate(int frameCount) => enabled_ && frameCount == 0;

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        MapComponent map = world_.map;
        foreach (Dispatch dispatch in dispatchs_)
        {
            (int x, int z) = (dispatch.xi * map.stepX, dispatch.yi * map.stepZ);
            Pos seen = AppData.ToScreenPos(world_, x, 0, z);
            if (!apdat_.IsInOffscreen(seen.x, seen.y - 30, 60, 30)) continue;
            // The depth is reckoned at FlagHeight, although the screen position is that of the
            // ground below the flag.
            int depth = world_.GetSystem<RenderSystem>().calcDepth(x, FlagHeight, z, dispatch.xi, dispatch.yi, map.width, 0, 0);
            apdat_.InsertZSortObject(FlagObjectId, AppData.RSRES_BUILDING, depth, ResBuilding.TargetFlag, loopCounter_, seen.x, seen.y);
        }
    }

    private static bool IsBuilding(World world) => world.GetSystem<ChipPlaceSystem>().enabled || world.GetSystem<DestructSystem>().enabled
        || world.GetSystem<ChipReplaceSystem>().enabled || world.GetSystem<ReplaceSystem>().enabled || world.GetSystem<LandPlaceSystem>().enabled;

    /// <summary>The words and buttons at the flags are hidden while the world is paused, too, such as when the camera moves by itself.</summary>
    public bool NeedsDrawDynamic() => enabled_ && !world_.systemManager.isPause && !apdat_.frmGame.IsCaptureState() && !IsBuilding(world_);

    public void DrawDynamic(Graphics g)
    {
        MapComponent map = world_.map;
        bool isSelecting = world_.GetSystem<DispatchAreaSelectSystem>().enabled;
        foreach (Dispatch dispatch in dispatchs_)
        {
            Pos pos = AppData.ToScreenPos(world_, dispatch.xi * map.stepX, 0, dispatch.yi * map.stepZ);
            // A scene over the map hides the flag, so the number of explorers and their time of arrival, which belong to the flag, are hidden, too.
            if (apdat_.frmGame.Active())
                apdat_.resCom.DrawNum(g, "x" + dispatch.explorers.Count, pos.x + 3, pos.y - 8, ResCom.DigitsSmall, Graphics.ANCHOR_LEFT);
            if (apdat_.frmGame.Active() && ConquestButtons.IsPlateSeen(pos.x, pos.y + 8) && GetMinutesLeft(dispatch) is > 0 and var minutes)
                ConquestButtons.DrawPlate(g, Language.LT("in <0> min", minutes), pos.x, pos.y + 8);
            // While a goal is being chosen, the number and the minutes stay, but a touch must not
            // open the list of explorers or resume anybody.
            if (isSelecting) continue;
            // The cell is packed into one number: on a map 100 wide, cell (7, 3) gives 307, and
            // OnButtonTouch gets back 307 % 100 = 7 and 307 / 100 = 3. The number must fit in 16
            // bits, or it would alter the kind.
            AddTouch(g, pos.x - 12, pos.y - 24, 24, 24, GameView.VALUE_DISPATCH_FLAG + dispatch.xi + dispatch.yi * map.width, 20);
            foreach (Entity explorer in dispatch.explorers)
                if (explorer.IsAlive() && explorer.ai.state == HumanComponent.STATE_EXPLORE)
                    DrawExplorer(g, dispatch, explorer);
        }
    }

    /// <summary>Until the first explorer arrives; 0 when somebody is there, or nobody has set out.</summary>
    private static int GetMinutesLeft(Dispatch dispatch)
    {
        int least = int.MaxValue;
        foreach (Entity explorer in dispatch.explorers)
        {
            if (!explorer.IsAlive() || explorer.ai.state != HumanComponent.STATE_EXPLORE) continue;
            // This relies on the numeric order of the steps: whatever comes after OnTheWay counts
            // as arrived. With two people 5 and 3 minutes away the answer is 3, but one arrival
            // makes it 0, and DrawDynamic then shows no plate.
            if (explorer.ai.phase > AISystem.ExploringStep.OnTheWay) return 0;
            if (explorer.ai.phase == AISystem.ExploringStep.OnTheWay) least = Math.Min(least, AISystem.GetMinutesTo(explorer, dispatch.xi, dispatch.yi));
        }
        return least == int.MaxValue ? 0 : least;
    }

    /// <summary>Touch areas aren't enlarged with the map, so their place must be converted.</summary>
    private static void AddTouch(Graphics g, int x, int y, int width, int height, int value, int margin) =>
        GameView.AddTouchDelay(
            g, GameView.ID_BUTTON, ButtonSystem.ToTouch(x), ButtonSystem.ToTouch(y), width, height, value,
            TouchOption.Create([]).Margin(margin, margin, margin, margin));

    private void DrawExplorer(Graphics g, Dispatch dispatch, Entity explorer)
    {
        Pos pos = AppData.ToScreenPos(explorer, offsetsByCamera: true);
        if (!apdat_.IsInOffscreen(pos.x - 30, pos.y, 60, 32)) return;
        short[] plate = apdat_.resGame.seb[ResGame.ExplorerPlate].GetBoundingRect(0);
        (int left, int top) = (pos.x - 30 + plate[0], pos.y + plate[1]);
        // The plate and its touch area appear only if Signs grants the room, so that a plate that
        // isn't drawn can't be touched.
        if (world_.GetSystem<FacilitySystem>().Signs.Take(left + plate[2] / 2, top + plate[3], plate[2], plate[3]))
        {
            apdat_.resGame.DrawSeb(g, pos.x - 30, pos.y, ResGame.ExplorerPlate);
            short[] rect = apdat_.resGame.seb[ResGame.VisitorMark].GetBoundingRect(0);
            AddTouch(g, pos.x - 30, pos.y, rect[2], rect[3], GameView.VALUE_RETURN_BUTTON + explorer.human.explorerId, 10);
        }
        // The resume button doesn't depend on the plate's room. Of a group that waits together
        // only the speaker has one, and it stands for them all.
        if (!IsSuspended(explorer) || FindSpeaker(dispatch, explorer) != explorer) return;
        // The button bobs by one unit: counts 0 to 9 add 0, counts 10 to 19 add 1.
        int y = pos.y + loopCounter_ / 10 % 2;
        // The 64-bit id travels as two ints at places 4 and 5 of the arguments, where
        // OnButtonTouch expects them.
        ButtonSystem.DrawGameButton(
            g, pos.x, y - 43, ResGame.ResumeExploring, 0, GameView.VALUE_UI_BUTTON + ButtonIds.RestartExploration, enabled: true,
            [AppData.RSRES_GAME, ResGame.ResumeExploring, 0, 0, (int)(explorer.id >> 32), (int)explorer.id]);
        int cost = GetCostOfAll(dispatch, explorer, led: null);
        int digits = apdat_.CheckStamina(cost) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed;
        apdat_.resCom.DrawNum(g, cost, pos.x, y - 75, digits, Graphics.ANCHOR_CENTER);
    }

    public void OnButtonTouch(TouchEvent touch, Entity entity)
    {
        if (touch.type != TouchEvent.TYPE_CLICK || touch.component is not { id: GameView.ID_BUTTON } button) return;
        int number = button.value & 0xFFFF;
        switch (button.value & ~0xFFFF)
        {
            // If the dispatch has ended since the flag was drawn, the search finds nothing and the
            // touch is ignored.
            case GameView.VALUE_DISPATCH_FLAG when SearchDispatch(number % world_.map.width, number / world_.map.width) is { } dispatch:
                apdat_.Show(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, dispatch: dispatch));
                break;
            case GameView.VALUE_UI_BUTTON when number == ButtonIds.RestartExploration && button.option?.args is [_, _, _, _, var high, var low, ..]
                && world_.GetEntity(BitUtil.Join(high, low)) is { } explorer && SearchDispatch(explorer) is { } dispatch && GameView.IsMeant:
                List<Entity> led = [];
                // GetCostOfAll fills led before PayCost is called, so those who go on are the ones
                // in the sum. ResumeExplore skips whoever has died or is no longer suspended by
                // then.
                apdat_.PayCost(GetCostOfAll(dispatch, explorer, led), AppData.CURRENCY_STAMINA, _ => led.ForEach(ResumeExplore));
                break;
            case GameView.VALUE_RETURN_BUTTON when SearchExplorer(number) is { } explorer:
                AskForChange(explorer);
                break;
        }
    }

    /// <summary>What an explorer can be told on the way.</summary>
    internal const int ComeHome = 0, ChangePlace = 1;

    private void AskForChange(Entity explorer) => apdat_.Show(SubForm.MakeDialog(
        Language.LT("<0>さんの派遣内容\nを変更しますか?", explorer.human.name), "帰還する\t場所変更", ChangePlace, title: Language.LT("確認"),
        method: result =>
        {
            if (explorer.isDestroyed) return;
            if (result == ComeHome)
            {
                CancelExplore(explorer);
                InfoSystem.AddPopup(world_, Language.LT("<0>さんが帰還します。", explorer.human.name));
            }
            else if (result == ChangePlace)
            {
                // The explorer must be set before the state changes, because the tool's OnEnabled
                // reads it to offer a first goal.
                world_.GetSystem<DispatchAreaSelectSystem>().SetExplorer(explorer, isChangeLocation: true);
                apdat_.frmGame.ChangeState(GameForm.STATE_DISPATCH);
            }
        }));
}
