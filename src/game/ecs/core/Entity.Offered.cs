/*
 * Fluent shortcuts on an entity for removing components by kind, moving it to another cell and
 * adding a Seb component. The removers go through the generic Remove, which detaches the
 * component, tells the listeners and then puts the object among the spares of its kind. AddSeb
 * takes its component from such spares, so an object can pass from one entity to another.
 */
namespace lumet.tarn.ecs;

// Offered, but not used by this game.
public abstract partial class Entity
{
    /// <summary>
    /// Does nothing when the kind is absent. Otherwise the component can be given out again at
    /// once, without waiting for the next pass, so nobody may hold on to it after this call.
    /// </summary>
    public Entity RemoveAI() => Remove(ComponentType.AI, AIComponents_);

    public Entity RemoveAlly() => Remove(ComponentType.Ally, allyComponents_);

    public Entity RemoveAnimation() => Remove(ComponentType.Animation, animationComponents_);

    public Entity RemoveArea() => Remove(ComponentType.Area, areaComponents_);

    public Entity RemoveAttack() => Remove(ComponentType.Attack, attackComponents_);

    public Entity RemoveBlock() => Remove(ComponentType.Block, blockComponents_);

    public Entity RemoveButton() => Remove(ComponentType.Button, buttonComponents_);

    /// <summary>
    /// Set also clears the entity's separate cell field, so both ways of reading the cell agree.
    /// </summary>
    public Entity RemoveCell() => Remove(ComponentType.Cell, cellComponents_);

    public Entity RemoveDirection() => Remove(ComponentType.Direction, directionComponents_);

    public Entity RemoveEgg() => Remove(ComponentType.Egg, eggComponents_);

    public Entity RemoveEnemy() => Remove(ComponentType.Enemy, enemyComponents_);

    public Entity RemoveEquip() => Remove(ComponentType.Equip, equipComponents_);

    public Entity RemoveFukidashi() => Remove(ComponentType.Fukidashi, fukidashiComponents_);

    public Entity RemoveGarbage() => Remove(ComponentType.Garbage, garbageComponents_);

    public Entity RemoveGauge() => Remove(ComponentType.Gauge, gaugeComponents_);

    public Entity RemoveImage() => Remove(ComponentType.Image, imageComponents_);

    public Entity RemoveLand() => Remove(ComponentType.Land, landComponents_);

    public Entity RemoveMap() => Remove(ComponentType.Map, mapComponents_);

    public Entity RemoveMapChip() => Remove(ComponentType.MapChip, mapChipComponents_);

    public Entity RemoveMaterial() => Remove(ComponentType.Material, materialComponents_);

    public Entity RemoveMining() => Remove(ComponentType.Mining, miningComponents_);

    public Entity RemoveMonster() => Remove(ComponentType.Monster, monsterComponents_);

    public Entity RemoveOwnerPlayer() => Remove(ComponentType.OwnerPlayer, ownerPlayerComponents_);

    public Entity RemoveProduct() => Remove(ComponentType.Product, productComponents_);

    public Entity RemoveRealm() => Remove(ComponentType.Realm, realmComponents_);

    public Entity RemoveSeb() => Remove(ComponentType.Seb, sebComponents_);

    public Entity RemoveSkill() => Remove(ComponentType.Skill, skillComponents_);

    public Entity RemoveTreasure() => Remove(ComponentType.Treasure, treasureComponents_);

    public Entity RemoveVisitor() => Remove(ComponentType.Visitor, visitorComponents_);

    /// <summary>Moves the entity to another cell. Its parent and children stay as they are; callers pass the current ones.</summary>
    public Entity ChangeCell(int xi, int yi, Entity? parent, List<Entity> children)
    {
        // The entity must have a cell already. The component stays the same object, so the entity
        // raises no change event.
        cell.xi = xi;
        cell.yi = yi;
        return this;
    }

    public Entity RemoveEffect() => Remove(ComponentType.Effect, effectComponents_);

    public Entity AddSeb(int res, int id, int frame, int[] layers)
    {
        // A spare keeps its old values, so the fields are set anew, and before Add, because
        // listeners hear of the component there. If the entity already has one of this kind, Add
        // keeps that one and these values have no effect on it.
        SebComponent component = sebComponents_.Take();
        component.res = res;
        component.id = id;
        component.frame = frame;
        component.layers = layers;
        return Add(ComponentType.Seb, component);
    }

    public Entity Removetown() => Remove(ComponentType.Town, townComponents_);
}
