/*
 * Runs the working day of a resident who makes goods in the studio on its land. UpdateCraft goes
 * round in phases: choose a piece, walk to the studio, work, take the piece away and begin again.
 * Shop goods go to a shelf on the land and collection pieces to the collector hall. Walks and
 * pauses are queued as commands, the last of which sets the next phase. The day's allowance and
 * the elapsed time lie on the blackboard and outlast the state, whereas ExitCraft clears the piece
 * and its shelf.
 */
using lumet.tarn.ai;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Owners of shop houses make the goods that they sell.
public sealed partial class AISystem
{
    /// <summary>
    /// ToStudio, Carrying, PuttingDown and Pausing wait for queued commands. The order counts:
    /// Finished to AtShelf is the range in which customers wait and ExitCraft looks for a piece in
    /// hand, and Pausing must stay above AtHall for UpdateCraft to skip it.
    /// </summary>
    private static class CraftStep
    {
        public const int Choose = 0, ToStudio = 1, AtStudio = 2, Working = 3, Finished = 4,
            Carrying = 5, AtShelf = 6, PuttingDown = 7, AtHall = 8, Pausing = 9;
    }

    // What is being made: a table and a row. Then the finished piece, and the shelf for it
    private static ref int CraftedType(Entity e) => ref e.ai.work1;
    /// <summary>
    /// This is the row's id and also its index in the table; GetPiece looks the piece up with it.
    /// </summary>
    private static ref int CraftedRow(Entity e) => ref e.ai.work2;
    /// <summary>
    /// Not the same slot as Carried. Goods for a shelf are held here alone, while a collection
    /// piece is put into both.
    /// </summary>
    private static ref Entity? Crafted(Entity e) => ref e.ai.subject;
    private static ref Entity? Shelf(Entity e) => ref e.ai.subject2;

    /// <summary>The studio of a resident's land, null when it can't be used.</summary>
    private static Entity? GetStudio(Entity e) =>
        SearchInLand(e.resident?.land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_STUDIO)
            is { isDestroyed: false, hasFacility: true } studio && !studio.facility.isUseCountLocked ? studio : null;

    private static readonly Occupation crafting_ = new(STATE_CRAFTING, "工作中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers,
        KeepsCustomersWaiting = static ai => ai.phase is >= CraftStep.Finished and <= CraftStep.AtShelf,
        GivesWayTo = Occupation.Calls.Leaving,
        Enter = static (ai, e) => ai.EnterCraft(e),
        Update = static (ai, e) => ai.UpdateCraft(e),
        Exit = static (ai, e) => ai.ExitCraft(e),
    };

    /// <summary>
    /// Checks what the work needs before a day begins. An allowance that is still there means that
    /// the day was interrupted, and the resident goes on with what is left of it.
    /// </summary>
    public void EnterCraft(Entity e)
    {
        if (e.resident?.land is not { isDestroyed: false } land) SuspendCraft(e, "土地が無い");
        else if (GetStudio(e) == null) SuspendCraft(e, "利用可能な工房が無い");
        else if (land.land.houseData.craftCategory == HouseData.CRAFT_CATEGORY_COLLECTION && SearchCollectorHall() == null)
            SuspendCraft(e, "収集家の間が無い");
        else if (!e.ai.bi.ContainsKey(BKI.CRAFTABLE_TIME_IN_ONE_DAY)) StartWorkingDay(e, land);
    }

    private void StartWorkingDay(Entity e, Entity land)
    {
        if (LandSystem.GetMaterialPlaceParameter(world_, land) is { } materials)
        {
            // The allowance is written even when the resident first has to fetch materials, so
            // coming back to crafting doesn't start the day anew.
            if (materials.rate <= 99) ChangeState(e, STATE_SUPPLY_MATERIAL, 0);
            e.ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY] = CalcCraftTimeSecInOneDay(e);
            return;
        }
        Log.Info($"[工作中] {e.human.name} -> 利用可能な室内資材置き場が無い -> 工作終了");
        int state = HasToExplore(e) ? STATE_EXPLORE : STATE_THINKING;
        e.ai.priorityState = state;
        ChangeState(e, state, 0);
    }

    /// <summary>
    /// A null reason gives up the work without a line in the log.
    /// </summary>
    public static void SuspendCraft(Entity e, string? reason)
    {
        if (reason != null) Log.Info($"[工作中断] {e.human.name} -> {reason} -> 工作終了");
        GiveUpWork(e);
    }

    public void UpdateCraft(Entity e)
    {
        AIComponent ai = e.ai;
        // In the waiting phases the queued commands are in charge, and acting here would queue
        // them twice.
        if (ai.phase is CraftStep.ToStudio or CraftStep.Carrying or CraftStep.PuttingDown or > CraftStep.AtHall or < CraftStep.Choose) return;
        // Later steps use the land without asking again, ChoosePiece for one. Arriving at the hall
        // doesn't need it.
        if (ai.phase != CraftStep.AtHall && e.resident?.land is not { isDestroyed: false })
        {
            SuspendCraft(e, "土地が無い");
            return;
        }
        switch (ai.phase)
        {
            case CraftStep.Choose:
                ChoosePiece(e);
                break;
            case CraftStep.AtStudio:
                StartPiece(e);
                break;
            case CraftStep.Working:
                WorkOnPiece(e);
                break;
            case CraftStep.Finished:
                TakePieceAway(e);
                break;
            case CraftStep.AtShelf:
                PutOnShelf(e);
                break;
            case CraftStep.AtHall:
                ArriveAtCollectorHall(e);
                break;
        }
    }

    private void ChoosePiece(Entity e)
    {
        AIComponent ai = e.ai;
        Entity land = e.resident.land!;
        int dataType = GetCraftDataType(land.land.houseData);
        bool isCollection = dataType == (int)DataTypes.Collection;
        // Stays null for collection pieces, which go to the hall and need no shelf.
        Entity? shelf = null;
        if (GetStudio(e) is not { } studio) SuspendCraft(e, "利用可能な工房が無い");
        else if (Data.GetData(dataType) is not { } rows || !IsCraftableDataType(dataType))
            SuspendCraft(e, "工作対象のデータが無い");
        else if (!isCollection && (shelf = SearchShelfWithRoom(land)) == null) SuspendCraft(e, "商品棚の空きが無い");
        else if (ChoosePieceFor(e, shelf, rows, dataType, studio) is not { } row) SuspendCraft(e, "工作条件を満たすデータが無い");
        else
        {
            CraftedType(e) = dataType;
            CraftedRow(e) = row.id;
            Shelf(e) = shelf;
            // Drawn before the work begins; FinishPiece reads the result when the time is up.
            if (isCollection) DecideCollectingOutcome(e, "工作");
            Vector3 place = FacilitySystem.GetUserPosition(studio);
            ai.AddCommandMoveRoute(place);
            ai.AddCommandRotate(Direction.DOWN);
            ai.AddCommandPhase(CraftStep.AtStudio);
            Animate(e, BEHAVIOR_EQUIP_WALK);
            // Holds updates back until the phase command at the end of the queue sets AtStudio.
            ai.phase = CraftStep.ToStudio;
        }
    }

    /// <summary>
    /// The shelf's HP parameter serves as its capacity: at 5, a stack of 4 has room and a stack of
    /// 5 hasn't. An empty shelf fits, but a product without stock counts as full.
    /// </summary>
    private static Entity? SearchShelfWithRoom(Entity land)
    {
        foreach (Entity shelf in GetChipsInLand(land, [MapChipData.CATEGORY_STORE_SHELF]))
            if (GetProductOn(shelf) is not { } product || (product.hasStock && product.stock.num < Param.GetValue(shelf, Param.HP)))
                return shelf;
        return null;
    }

    private static Entity? GetProductOn(Entity shelf) => shelf.cell.children?.Find(child => child is { isDestroyed: false, hasProduct: true });

    /// <summary>Chooses what to make for a shelf: more of the goods that lie on it already, or anything when it's empty.</summary>
    private static BaseData? ChoosePieceFor(Entity e, Entity? shelf, BaseData[] rows, int dataType, Entity studio)
    {
        // Goods already on the shelf settle the choice without a look at CanCraft, so one shelf
        // keeps to one kind.
        if (shelf != null && GetProductOn(shelf)?.product.data is { } kind) return kind;
        // Unfound rows are allowed here, which is how a resident comes to make something new.
        BaseData[] fitting = Array.FindAll(rows, row => row is ICraft craft && CanCraft(craft, dataType, e, studio, allowsUnfound: true));
        return fitting.Length == 0 ? null : Random.Pick(fitting);
    }

    /// <summary>
    /// Suspends the work itself when the stored type or row is invalid, so callers simply return on
    /// null.
    /// </summary>
    private static ICraft? GetPiece(Entity e)
    {
        // The type is tested before it's used to fetch a table. The unsigned comparison after it
        // catches negative rows too, since they turn into very large numbers.
        if (!IsCraftableDataType(CraftedType(e))) SuspendCraft(e, "工作不可なデータ種類が設定されている");
        else if (Data.GetData(CraftedType(e)) is not { } rows || (uint)CraftedRow(e) >= (uint)rows.Length)
            SuspendCraft(e, "データ ID が配列の範囲外");
        else return rows[CraftedRow(e)] as ICraft;
        return null;
    }

    private static void StartPiece(Entity e)
    {
        AIComponent ai = e.ai;
        if (GetPiece(e) is not { } piece) return;
        if (GetStudio(e) is not { } studio)
        {
            SuspendCraft(e, "利用可能な工房が無い");
            return;
        }
        // The skill sets the elapsed frames to the full time. WorkOnPiece adds one, which exceeds
        // the time, so the piece is finished on the next working update.
        bool skips = SkillSystem.UseActivitySkillIfSatisfyConditions(
            e, SkillData.TYPE_CRAFT_SKIP, skill => ai.bi[BKI.CRAFT_ELAPSED_TIME_FRAME] = CalcCraftTimeFrame(e, piece));
        int motion = studio.facility.data.motion;
        // The hammer is shown just for the striking motion, the same one for which WorkOnPiece
        // shows sparks.
        if (motion == BEHAVIOR_ATTACK && DataCache.hammer is { } hammer) ChangeWeaponImage(e, hammer);
        if (!skips && Random.Hits(30)) ai.AddCommandFukidashi(BalloonFlags.CraftStart);
        ai.AddCommandRotate(FacilitySystem.GetUserDirection(studio));
        ai.AddCommandChangeAnime(motion);
        ai.phase = CraftStep.Working;
    }

    /// <summary>
    /// Keeps two counts: updates spent on this piece, and game time spent today. ExitCraft leaves
    /// both alone, so work done before an interruption isn't lost through it.
    /// </summary>
    private static void WorkOnPiece(Entity e)
    {
        BlackboardInt memory = e.ai.bi;
        int frame = memory.Get(BKI.CRAFT_ELAPSED_TIME_FRAME, 0) + 1;
        int total = memory.Get(BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY, 0) + apdat_.GetAddTime();
        memory[BKI.CRAFT_ELAPSED_TIME_FRAME] = frame;
        memory[BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY] = total;
        // The end of the day goes before a finished piece. A missing allowance reads as 0 and ends
        // the day at once.
        if (total >= memory.Get(BKI.CRAFTABLE_TIME_IN_ONE_DAY, 0))
        {
            // With the allowance gone, the next EnterCraft starts a new day; the total has to go
            // with it, or that day would begin partly used up.
            memory.Remove(BKI.CRAFTABLE_TIME_IN_ONE_DAY);
            memory.Remove(BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY);
            SuspendCraft(e, "1 日の工作可能時間が経過した");
            return;
        }
        if (IsStroke(frame) && GetBehaviorBySebId(TYPE_HUMAN, e.seb.id, 0) == BEHAVIOR_ATTACK) ShowHammerStroke(e);
        // The piece is done when the count exceeds its time: at 300 frames, on the 301st.
        if (GetPiece(e) is not { } piece || CalcCraftTimeFrame(e, piece) >= frame) return;
        // Reset for the next piece, whether or not this one turns out a success.
        memory[BKI.CRAFT_ELAPSED_TIME_FRAME] = 0;
        FinishPiece(e, piece);
    }

    /// <summary>Sparks where a hammer hits.</summary>
    private static void ShowHammerStroke(Entity target) => ShowEffect(target, EffectIds.ATTACK_HIT_07, -10, 25, 10);

    private static void FinishPiece(Entity e, ICraft piece)
    {
        AIComponent ai = e.ai;
        // A failed work of art leaves no product and doesn't raise the craft count.
        if (CraftedType(e) == (int)DataTypes.Collection && HasCollectedInVain(e))
        {
            FukidashiSystem.Say(e, BalloonFlags.Failure);
            Pause(e);
            return;
        }
        Crafted(e) = e.world.CreateProduct(e.position.x, e.position.y, e.position.z, CraftedType(e), CraftedRow(e), 1);
        ShowEffect(Crafted(e)!, EffectIds.KIRAKIRA, 0);
        // Asked before the count goes up, so that the first piece of its kind is still recognised
        // as new.
        if (!piece.IsCrafted) ai.AddCommandFukidashi(BalloonFlags.NewFind);
        piece.AddCraftCount(1);
        ai.phase = CraftStep.Finished;
    }

    /// <summary>A moment's rest before the next piece.</summary>
    private static void Pause(Entity e)
    {
        e.ai.AddCommandWait(10);
        e.ai.AddCommandPhase(CraftStep.Choose);
        e.ai.phase = CraftStep.Pausing;
    }

    /// <summary>
    /// Looks at the product again, because it may have been destroyed since it was finished; then
    /// the resident just chooses another.
    /// </summary>
    private void TakePieceAway(Entity e)
    {
        AIComponent ai = e.ai;
        if (Crafted(e) is not { isDestroyed: false, hasProduct: true } product)
        {
            ai.phase = CraftStep.Choose;
            return;
        }
        if (IsCollectionPiece(product))
        {
            if (SearchCollectorHall() == null)
            {
                SuspendCraft(e, "収集品を収集家の間へ運ぼうとする -> 収集家の間が無い");
                return;
            }
            // Being gatherable, the piece is left to DropGatherableIfCarrying when the state ends.
            // ExitCraft passes over such pieces in its own clearing up.
            product.AddGatherable(e, GatherableComponent.LifeFrames, null);
            Carried(e) = product;
            ai.AddCommandWait(5);
            ai.AddCommandChangeAnime(BEHAVIOR_HAND);
            ai.AddCommandFukidashi(BalloonFlags.CraftEnd);
            ai.AddCommandLift();
            ai.AddCommandPhase(CraftStep.AtHall);
        }
        else if (Shelf(e) is { isDestroyed: false } shelf) CarryToShelf(e, product, shelf);
        else
        {
            SuspendCraft(e, "商品を運ぼうとする -> 商品棚が無い");
            return;
        }
        ai.phase = CraftStep.Carrying;
    }

    /// <summary>
    /// Ties the product to the resident and hides it much as Attach does, but doesn't make it
    /// gatherable. By that ExitCraft knows it as a piece for the shelf.
    /// </summary>
    private static void CarryToShelf(Entity e, Entity product, Entity shelf)
    {
        AIComponent ai = e.ai;
        product.position.parent = e;
        product.Hide();
        e.human.imgIds[IMG_LIFT] = GetLiftImg(product);
        Animate(e, BEHAVIOR_LIFT);
        ai.AddCommandWait(5);
        HandleAndSay(ai, BalloonFlags.CraftEnd, BEHAVIOR_LIFT);
        ai.AddCommandMoveRoute(shelf.position);
        ai.AddCommandPhase(CraftStep.AtShelf);
    }

    private static void PutOnShelf(Entity e)
    {
        AIComponent ai = e.ai;
        if (Crafted(e) is not { isDestroyed: false } product || Shelf(e) is not { isDestroyed: false } shelf)
        {
            // The shelf for which it was made is gone.
            Crafted(e)?.Destroy();
            ai.phase = CraftStep.Choose;
            return;
        }
        // The goods are on the shelf before the gestures are queued. PuttingDown lies outside the
        // range that ExitCraft checks, so leaving during the gestures doesn't add the piece a
        // second time.
        AddToShelf(product, shelf);
        ai.AddCommandRotate(shelf.direction.dir);
        HandleAndSay(ai, BalloonFlags.DropOff, BEHAVIOR_EQUIP_WAIT);
        ai.AddCommandWait(10);
        ai.AddCommandPhase(CraftStep.Choose);
        ai.phase = CraftStep.PuttingDown;
    }

    /// <summary>Adds a finished piece to the goods on a shelf.</summary>
    private static void AddToShelf(Entity product, Entity shelf)
    {
        // Puts the product 10 units from the shelf's position on the side it faces: an offset of
        // (0, 1) adds 10 to z and leaves x as it is.
        Vector2D<int> front = Direction.OFFSETS[shelf.direction.dir];
        product.position.Set(shelf.position.x + 10 * front.x, shelf.position.y, shelf.position.z + 10 * front.y);
        Detach(product);
        // Goods on the shelf take the new piece into their stock. On an empty shelf it becomes a
        // child of the cell, where GetProductOn will find it next time.
        if (GetProductOn(shelf) is { } stored) StockSystem.PushStock(product, stored);
        else CellSystem.AddChild(shelf, product);
    }

    /// <summary>
    /// Goes by the cell under the resident. In the hall a short pause leads to the next piece;
    /// elsewhere, without a live load, there's nothing to deliver and the choice starts at once.
    /// </summary>
    private void ArriveAtCollectorHall(Entity e)
    {
        AIComponent ai = e.ai;
        if (IsChipOf(GetChip(e), MapChipData.CATEGORY_COLLECTOR_HALL)) Pause(e);
        else if (SearchCollectorHall() == null) SuspendCraft(e, "収集家の間がない");
        else if (Carried(e).IsAlive())
        {
            ai.AddCommandWait(10);
            ai.AddCommandLift();
            ai.AddCommandPhase(CraftStep.AtShelf);
            ai.phase = CraftStep.Carrying;
        }
        else ai.phase = CraftStep.Choose;
    }

    /// <summary>
    /// Reads ai.phase to tell whether a piece is in hand, so it has to run while the phase still
    /// belongs to crafting.
    /// </summary>
    public void ExitCraft(Entity e)
    {
        DropGatherableIfCarrying(e);
        // Who is called away with a finished piece in hand would never put it down. Without its shelf it's gone.
        if (e.ai.phase is >= CraftStep.Finished and <= CraftStep.AtShelf && Crafted(e) is { isDestroyed: false, hasProduct: true, hasGatherable: false } piece)
        {
            // The shelf is tested again, as it may have been replaced by something else since the
            // piece was begun.
            if (Shelf(e) is { } shelf && IsChipOf(shelf, MapChipData.CATEGORY_STORE_SHELF)) AddToShelf(piece, shelf);
            else piece.Destroy();
        }
        // Cleared so that the next round of work doesn't come upon an old piece or shelf.
        Crafted(e) = Shelf(e) = null;
    }
}
