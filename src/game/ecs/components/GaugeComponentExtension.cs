/*
 * Tests bits of a gauge's flag word; given several bits at once, it answers true if at least one
 * is set.
 */
namespace ecs;

public static class GaugeComponentExtension
{
    public static bool Check(this GaugeComponent gauge, int bit) => (gauge.flag & bit) != 0;
}
