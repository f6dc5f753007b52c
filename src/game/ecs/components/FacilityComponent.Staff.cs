namespace ecs;

public sealed partial class FacilityComponent
{
    /// <summary>The index of a member of the staff, or, for null, of the first empty place; -1 when there is none.</summary>
    public int IndexOf(Entity? staff) => Array.IndexOf(staffs, staff);

    public int GetEmptyStaffIndex() => IndexOf(null);

    public bool HasEmptyStaffSlot() => IndexOf(null) != -1;

    public bool IsAssigned(Entity staff) => IndexOf(staff) != -1;

    /// <summary>Answers the index of the entity's place in the staff, -1 when all places are taken.</summary>
    public int AssignStaff(Entity staff)
    {
        int index = IndexOf(staff);
        if (index != -1) return index;
        index = GetEmptyStaffIndex();
        if (index != -1) staffs[index] = staff;
        return index;
    }

    public int UnassignStaff(Entity staff)
    {
        int index = IndexOf(staff);
        if (index != -1) staffs[index] = null;
        return index;
    }

    public void UnassignAllStaffs() => Array.Clear(staffs);

    public Entity? GetFirstStaff()
    {
        foreach (Entity? staff in staffs)
            if (staff.IsAlive()) return staff;
        return null;
    }

    /// <summary>A destroyed entity counts, too, until its place in the staff is cleared.</summary>
    public int GetAssignedStaffsNum()
    {
        int count = 0;
        foreach (Entity? staff in staffs ?? [])
            if (staff != null) count++;
        return count;
    }

    public bool AnyStaff() => GetAssignedStaffsNum() > 0;

    public bool NotAnyStaff() => !AnyStaff();

    public IEnumerable<Entity> EnumerateAssignedStaffs()
    {
        foreach (Entity? staff in staffs)
            if (staff != null) yield return staff;
    }
}
