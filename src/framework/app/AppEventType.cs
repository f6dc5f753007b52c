/*
 * Tells in an AppEvent what happened: pausing sends Hidden, coming back Resume, terminating Exit.
 */
namespace lumet.tarn.ui;

public enum AppEventType
{
    Hidden, Sleep, Browser, Exit, Resume,
}
