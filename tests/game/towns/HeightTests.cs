/*
 * Puts a chip under a person and takes it away, and checks after each HeightSystem update that the
 * person's height follows. Update gets 0 as its time, so the height has to jump and not glide.
 */
namespace tests.towns;

public class HeightTests
{
    /// <summary>At once, and back to the ground when it's gone.</summary>
    [Fact]
    public void People_stand_on_what_is_put_below_them()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        (int x, int y) = (person.cell.xi, person.cell.yi);
        var heights = Realm.World.GetSystem<HeightSystem>();
        heights.Update(0);
        float before = person.position.y;
        // Needs a chip that really lifts people, so flat ones, furniture and those flagged to be
        // ignored are left out.
        MapChipData high = Data.mapChipData.First(row => row is { height: > 0 } && row.type != MapChipData.TYPE_FURNITURE
            && !row.Check(MapChipData.FLAG_WALKING_HEIGHT_IGNORE));
        Entity chip = Realm.World.CreateMapChip(x, y, 0, 4, 1, 0, 0, 5, stepX: 24, stepZ: 24, animation: false, dataId: high.id);
        Entity ground = MapSystem.GetMapChip(Realm.World, x, y, building: false)!;
        Assert.True(CellSystem.AddChild(ground, chip));
        heights.Update(0);
        Assert.Equal(before + high.height, person.position.y);
        CellSystem.DestroyChild(ground, chip);
        heights.Update(0);
        Assert.Equal(before, person.position.y);
        // Who was called away from a ladder doesn't walk on in the air.
        person.ai.RemoveAllCommands();
        // With the flag set and no commands left, the person must still come down from 50.
        person.human.FlagOn(HumanComponent.FLAG_HEIGHT_NO_EFFECT);
        person.position.y = 50;
        heights.Update(0);
        Assert.Equal(before, person.position.y);
    }
}
