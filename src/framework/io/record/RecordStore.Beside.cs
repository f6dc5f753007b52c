using System.Threading.Tasks;

namespace lumet.tarn.io;

// Saves that are written beside the game: a slow disk doesn't hold it up.
public partial class RecordStore
{
    private static Task writing_ = Task.CompletedTask;

    [ThreadStatic]
    private static bool isWriter_;

    /// <summary>Whoever wants a record waits until all that was begun before is written.</summary>
    private Storage Files
    {
        get
        {
            AwaitWriting();
            return storage_;
        }
    }

    /// <summary>Writes on a thread of its own, once the writing that was begun before has ended. The task tells whether it failed.</summary>
    public static Task WriteBeside(Action work)
    {
        AwaitWriting();
        return writing_ = Task.Run(() =>
        {
            isWriter_ = true;
            try
            {
                work();
            }
            finally
            {
                isWriter_ = false;
            }
        });
    }

    public static void AwaitWriting()
    {
        if (!isWriter_) Task.WaitAny(writing_);
    }
}
