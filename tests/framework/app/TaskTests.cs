/*
 * Checks the running, saving and timing of tasks held by a TaskController. A test adds tasks to a
 * controller, whose callback gets each running task and sets finish to have it removed; a
 * controller made with null serves only to hold and save them. Saved tasks go through a byte
 * stream into a second controller or Task.Read, so the tests compare what was read with what was
 * written.
 */
using java.io;
using lumet.tarn.task;
using lumet.tarn.ui;
using lumet.tarn.util;

namespace tests.app;

public class TaskTests
{
    private static readonly Id walk_ = new(1, typeof(TaskTests)), talk_ = new(2, typeof(TaskTests)), wave_ = new(3, typeof(TaskTests));

    [Fact]
    public void Children_run_before_their_parent_and_may_be_added_while_it_runs()
    {
        var done = new List<string>();
        var tasks = new TaskController((TaskController controller, Task task, ref bool finish) =>
        {
            // Records id and frame, so the list at the end shows the order of the runs as well as
            // how often each task ran.
            done.Add(task.Id.Value + ":" + task.Frame);
            if (task.Id == talk_ && task.Frame == 0)
            {
                // Tasks added between BeginChilds and EndChilds go beneath the running one. It
                // stays at frame 0 until wave_ has finished, hence 3:0 comes before 2:1, within a
                // single Update.
                controller.BeginChilds();
                controller.Add(new Task(wave_));
                controller.EndChilds();
            }
            finish = task.Id != talk_ || task.Frame == 1;
            return true;
        });
        tasks.Add(new Task(walk_));
        tasks.Add(new Task(talk_, 7));
        Assert.Equal(7, tasks.Search(talk_)![0]);
        tasks.Update();
        Assert.True(tasks.Empty);
        Assert.Equal(["1:0", "2:0", "3:0", "2:1"], done);
    }

    [Fact]
    public void A_chain_is_saved_with_all_that_belongs_to_it()
    {
        var tasks = new TaskController(null);
        tasks.Add(new Task(walk_, [1, 2], [3], [0.5f], ["Pip"], null));
        tasks.BeginChilds();
        tasks.Add(new Task(wave_) { Paint = new Task.PaintInfo(false) { Seb = 4, Args = [9] } });
        tasks.EndChilds();
        tasks.Add(new Task(talk_));
        var stream = new ByteArrayOutputStream();
        tasks.Serialize(stream);
        var read = new TaskController(null);
        read.Deserialize(new ByteArrayInputStream(stream.ToByteArray()));
        // Three tasks were written but the total is two: the child isn't counted, though Search
        // still finds it.
        Assert.Equal(2, read.GetTotal());
        Assert.Equal((2, 3L, 0.5f, "Pip"), (read.First![1], read.First.L![0], read.First.F![0], read.First.S![0]));
        Assert.Equal((4, 9), (read.Search(wave_)!.Paint!.Seb, read.Search(wave_)!.Paint!.Args![0]));
    }

    private sealed class Note : ISerializable
    {
        public string Text = "";
        public void Serialize(OutputStream stream) => StreamUtil.WriteString(stream, Text);
        public void Deserialize(InputStream stream) => Text = StreamUtil.ReadString(stream)!;
    }

    private sealed class Stranger : ISerializable
    {
        public void Serialize(OutputStream stream) { }
        public void Deserialize(InputStream stream) { }
    }

    /// <summary>Saved data may have been changed by others: it can't choose what is made.</summary>
    [Fact]
    public void Only_registered_options_are_saved_and_made()
    {
        // Registration must come before both writing and reading, since each of them refuses a
        // type that isn't registered.
        Task.RegistOption<Note>();
        var stream = new ByteArrayOutputStream();
        new Task(walk_, null, null, null, null, new Note { Text = "wait" }).Serialize(stream);
        byte[] data = stream.ToByteArray();
        Assert.Equal("wait", ((Note)Task.Read(new ByteArrayInputStream(data)).Opt!).Text);

        // The option's type is saved as the number TextTable gives its name. Overwriting those
        // four bytes with the number of another known name leaves the data well formed, so only
        // the check of registered types can reject it.
        byte[] name = [.. StreamBytes(TextTable.Regist(typeof(Note).FullName!))];
        int at = data.AsSpan().IndexOf(name);
        StreamBytes(TextTable.Regist(typeof(Stranger).FullName!)).CopyTo(data, at);
        Assert.Throws<InvalidDataException>(() => Task.Read(new ByteArrayInputStream(data)));
        Assert.Throws<InvalidOperationException>(() => new Task { Opt = new Stranger() }.Serialize(new ByteArrayOutputStream()));

        static byte[] StreamBytes(int value) => EncodeUtil.IntToByteAry(value, endian: true);
    }

    [Fact]
    public void The_time_of_a_task_can_be_cut_into_parts()
    {
        var parts = new List<string>();
        var tasks = new TaskController((TaskController _, Task task, ref bool finish) =>
        {
            TaskFrameChecker time = task.FrameChecker;
            string part = "";
            // Each Check claims the frames after those of the check before it, so their order
            // matters: frames 0 and 1 fall to a, 2 to 4 to b, and the time counts from 0 within
            // each part. At frame 5 both are over and IsFinished ends the task.
            if (time.Check(2)) part = "a" + (int)time;
            if (time.Check(3)) part = "b" + (int)time;
            finish = time.IsFinished();
            parts.Add(part);
            return true;
        });
        tasks.Add(new Task(walk_));
        while (!tasks.Empty) tasks.Update();
        Assert.Equal(["a0", "a1", "b0", "b1", "b2", ""], parts);
    }
}
