/*
 * Repaint calls this after drawing a frame, to write the draw calls, counted by key, and the
 * meshes, sorted by falling Z, as one log entry each.
 */
namespace lumet.tarn.ui;

/// <summary>Logs what a frame has drawn, once somebody has asked for it with <see cref="Log.StartLogDrawCall"/> or <see cref="Log.StartLogMesh"/>.</summary>
public abstract partial class IApplication
{
    private static void ReportDrawing()
    {
        if (Log.IsLoggingDrawCall)
        {
            Dictionary<string, int> calls = Log.EndLogDrawCall();
            Log.Info(calls.OrderBy(call => call.Key, StringComparer.Ordinal)
                .Aggregate($"========== DrawCallLog ==========\ncalls [{calls.Values.Sum()}]", (text, call) => $"{text}\n[{call.Value,2}] {call.Key}"));
        }
        if (!Log.IsLoggingMesh) return;
        string list = "========== Mesh ==========";
        MeshLog? last = null;
        foreach (MeshLog mesh in Log.EndLogMesh().OrderByDescending(mesh => mesh.Z))
        {
            // Only neighbours share a heading. The stable sort looks at Z alone, so images A, B, A
            // at one Z give three headings.
            if (mesh.Image != last?.Image || mesh.Z != last.Z) list += $"\n[{mesh.Z}] {mesh.Image} ";
            list += $"({mesh.X},{mesh.Y})";
            last = mesh;
        }
        Log.Info(list);
    }
}
