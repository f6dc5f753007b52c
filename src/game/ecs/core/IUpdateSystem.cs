namespace lumet.tarn.ecs;

[NotSerialized]
public interface IUpdateSystem
{
    /// <param name="frameCount">The number of the update pass within this frame, from 0: fast mode runs several.</param>
    bool NeedsUpdate(int frameCount);

    void Update(int frameCount);
}
