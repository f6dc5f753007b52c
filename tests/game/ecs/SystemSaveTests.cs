/*
 * Writes each system on its own and reads the bytes into a second instance, which must use up
 * exactly what was written. The two belong together by index, as both arrays come from the same
 * call. Failures are gathered, so one run names every system at fault.
 */
using tests.data;

namespace tests.ecs;

public class SystemSaveTests
{
    /// <summary>Systems follow one another in a save without lengths: one that reads too much or too little breaks all after it.</summary>
    [Fact]
    public void Each_system_reads_what_it_wrote()
    {
        Tables.StartGame().save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION;
        Worlds.Reset();
        World world = Worlds.Instance.Main;
        BaseSystem[] written = Systems.CreateSystems(world), read = Systems.CreateSystems(world);
        var failed = new List<string>();
        for (int i = 0; i < written.Length; i++)
        {
            var stream = new ByteArrayOutputStream();
            written[i].OnBeforeSerialize();
            written[i].Serialize(stream);
            written[i].SerializeExtra(stream);
            var input = new ByteArrayInputStream(stream.ToByteArray());
            try
            {
                // Reads in the order of writing: the main data first, then the extra data.
                read[i].Deserialize(input);
                read[i].DeserializeExtra(input);
                // Reading too little shows here; reading past the end is left to the catch below.
                if (input.Available() > 0) failed.Add(written[i].GetType().Name + " leaves " + input.Available());
            }
            catch (Exception e)
            {
                failed.Add(written[i].GetType().Name + ": " + e.Message);
            }
        }
        Assert.Empty(failed);
    }
}
