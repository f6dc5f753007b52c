namespace ecs;

/// <summary>
/// Holds one object, as the element type of an array. A write into an array of the class itself would check the object's class
/// each time.
/// </summary>
internal struct Place<T> where T : class
{
    public T Object;
}
