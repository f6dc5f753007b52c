/*
 * Holds one resource manager and answers null for every set id.
 */
using lumet.tarn.ui;

namespace main;

public sealed partial class AppData
{
    public ResourceManager resCom = null!;

    public ResourceManager? GetResourceManager(int rsId) => null;
}
