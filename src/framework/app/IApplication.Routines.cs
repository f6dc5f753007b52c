using System.Collections;
using lumet.tarn.system;

namespace lumet.tarn.ui;

// Work that goes on over several frames on the engine's thread.
public abstract partial class IApplication
{
    private readonly List<Stack<IEnumerator>> routines_ = [];
    private int seenPage_ = -1;
    private bool isIdle_;

    /// <summary>Runs a routine, a step in each frame. One that yields another routine goes on when that has ended, in the same frame.</summary>
    public void StartRoutine(IEnumerator routine) => routines_.Add(new Stack<IEnumerator>([routine]));

    internal void StepRoutines()
    {
        // A routine that another one starts here has its first step in the next frame.
        for (int i = routines_.Count - 1; i >= 0; i--)
            if (!Step(routines_[i])) routines_.RemoveAt(i);
    }

    private static bool Step(Stack<IEnumerator> routine)
    {
        try
        {
            while (routine.TryPeek(out IEnumerator? part))
                if (!part.MoveNext()) routine.Pop();
                else if (part.Current is IEnumerator inner) routine.Push(inner);
                else return true;
        }
        catch (Exception e)
        {
            Log.Error("A routine failed.", e);
        }
        return false;
    }

    /// <summary>Called at the first press after a page was opened in the browser: the press shows that the player is back.</summary>
    protected virtual void OnReturn()
    {
        if (LumetAccount.IsOpendLoginPage) LumetAccount.Resume();
    }

    private void CheckReturn()
    {
        if (seenPage_ == Canvas.lastOpenBrowserFrame_) return;
        if (!KInput.anyKey) isIdle_ = true;
        else if (isIdle_)
        {
            (seenPage_, isIdle_) = (Canvas.lastOpenBrowserFrame_, false);
            OnReturn();
        }
    }
}
