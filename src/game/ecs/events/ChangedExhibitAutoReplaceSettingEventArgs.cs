/*
 * Carries a setting's state as a flag, true meaning enabled.
 */
namespace ecs;

public sealed record ChangedExhibitAutoReplaceSettingEventArgs(bool Enabled);
