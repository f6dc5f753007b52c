namespace ecs;

/// <summary>Wraps an object in an array. A write into an array of the class itself would check the object's class each time.</summary>
internal struct Place<T> where T : class
{
    public T Object;
}
