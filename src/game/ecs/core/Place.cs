namespace ecs;

/// <summary>A place in an array. In an array of its own class, an object would be asked for its type at each write.</summary>
internal struct Place<T> where T : class
{
    public T Object;
}
