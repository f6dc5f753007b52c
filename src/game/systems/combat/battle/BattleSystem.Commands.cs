using model.battle;

namespace ecs;

// What the player can do in a battle.
public sealed partial class BattleSystem
{
    public readonly record struct Command(Command.Type type, string name, int dataId)
    {
        public enum Type
        {
            Item = 1,
            GiveUp = 2,
        }
    }

    private static readonly Command giveUp_ = new(Command.Type.GiveUp, "撤退", dataId: -1);

    private readonly List<Command> commandList_ = [];

    /// <summary>The arena and the surprise dungeons are fought to the end.</summary>
    public bool CanGiveUp => !isPvP_ && !isGuerrilla_;

    /// <summary>The touch on the first item that the player can use for the fighters.</summary>
    internal long FirstHelp => TouchComponent.GetKey(GameView.ID_BUTTON,
        GameView.VALUE_UI_BUTTON | Math.Max(commandList_.FindIndex(command => apdat_.GetItemStock(null, Data.itemData[command.dataId]) > 0), 0));

    private void MakeCommands()
    {
        commandList_.Clear();
        foreach (ItemData item in Data.itemData)
            if (item.Check(ItemData.FLAG_BOSS_BATTLE_USEABLE))
                commandList_.Add(new Command(Command.Type.Item, "", item.id));
    }

    public void OnTouchEvent(TouchEvent e)
    {
        if (e.type != TouchEvent.TYPE_CLICK || e.component is not { id: GameView.ID_BUTTON } button) return;
        int value = button.value & 0xFFFF;
        switch (button.value & ~0xFFFF)
        {
            case GameView.VALUE_KEY when value == GameView.KEYID_USER1 && CanGiveUp:
                AskToGiveUp();
                break;
            // An item that's used after the victory would be wasted.
            case GameView.VALUE_UI_BUTTON when value < commandList_.Count && state_ < STATE_ENDING:
                UseItem(commandList_[value].dataId);
                break;
        }
    }

    public void AskToGiveUp()
    {
        apdat_.Show(SubForm.MakeDialog(Define.BOSS_BATTLE_GIVE_UP_DIALOG_TEXT, SubForm.ButtonHaiIIe, method: result =>
        {
            if (result == SubForm.Yes) GiveUp();
        }));
    }

    /// <summary>
    /// Uses an item on all of the player's team who are still in the battle. An item for a single person goes to the resident who is hurt the most, never to
    /// a Dozer or a friend.
    /// </summary>
    private void UseItem(int itemId)
    {
        List<Entity> targets = [.. OwnTeam.Member.Entities.Where(member => member.IsAlive() && FighterSystem.IsStanding(member))];
        Entity? hurt = Data.itemData[itemId].IsGrobalEffect() ? null
            : targets.Where(target => target is { hasHuman: true, hasOwnerPlayer: false }).MinBy(target => Param.GetRate(target, Param.HP));
        if (!apdat_.ExecuteItem(world_, itemId, resident: hurt, targetResidents: targets).Succeeded)
        {
            if (apdat_.GetItemStock(null, Data.itemData[itemId]) > 0) game.ui.Toast.Add(Language.LT("Nobody needs that yet."));
            return;
        }
        if (hurt != null) targets = [hurt];
        foreach (Entity target in targets)
            world_.CreateEffect(target.position.x, target.position.y + 15, target.position.z, EffectIds.KIRAKIRA);
    }

    public void OnAttack(AttackResult<Entity>[] results)
    {
        foreach (AttackResult<Entity> result in results) BattleHelper.ProcessAttackEffect(result);
    }

    public void OnCure(CureResult<Entity>[] results)
    {
        foreach (CureResult<Entity> result in results)
            if (result.Receiver is { isDestroyed: false, position: { } position })
                world_.CreateEffect(
                    position.x, position.y + 20, position.z, EffectComponent.TYPE_DAMAGE_NUM, result.Value, AppData.RSRES_COM,
                    ResCom.DigitsMediumGreen, maxFrame: 30);
    }
}
