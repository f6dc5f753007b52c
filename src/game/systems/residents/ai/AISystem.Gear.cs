using static ecs.HumanComponent;

namespace ecs;

// Changing what people wear.
public sealed partial class AISystem
{
    /// <summary>Takes a piece from the stock, and puts back the one it replaces.</summary>
    public static void PutOn(Entity person, EquipData piece)
    {
        int slot = piece.slot, shown = person.human.imgIds[IMG_WEAPON];
        EquipData? held = Array.Find(Data.equipData, row => row?.img == shown);
        person.equip.SetEquipData(slot, piece.id, updStock: true);
        if (slot == EquipComponent.SLOT_SHIELD) ChangeShieldImage(person, piece);
        // Whoever works with a tool goes on holding it.
        else if (slot == EquipComponent.SLOT_WEAPON && held != null && held.type != EquipData.TYPE_TOOL) ChangeWeaponImage(person, piece);
    }

    /// <summary>The pieces in stock that somebody can wear in a slot.</summary>
    public static IEnumerable<EquipData> FindGear(Entity person, int slot) => Data.equipData.Where(piece =>
        piece is { isFound: true, stock: > 0 } && piece.slot == slot && !piece.Check(EquipData.FLAG_EMPTY) && EquipData.CanEquip(person, piece));

    /// <summary>Puts the best piece there is into each slot. Answers whether anything has changed.</summary>
    public static bool PutOnBest(Entity person)
    {
        bool isChanged = false;
        for (int slot = 0; slot < EquipComponent.SLOT_END; slot++)
        {
            if (FindGear(person, slot).MaxBy(piece => piece.GetEvaluation(person)) is not { } best || !best.IsBetterFor(person)) continue;
            PutOn(person, best);
            isChanged = true;
        }
        return isChanged;
    }
}
