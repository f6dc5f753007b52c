using resource;

namespace ecs;

// How players without a mouse come to what she speaks of.
internal sealed partial class GuideTalk
{
    /// <summary>The step in which the first resident is called.</summary>
    private const int FirstCall = 1;
    /// <summary>The step about the first fog. The player has time to look around then, so she explains how to zoom.</summary>
    private const int FirstFog = 7;

    private static bool IsPad => Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Joystick;

    /// <summary>
    /// The button to which she explains the way with keys, or null. In the first two steps it's the button that the player needs. Later she only explains the
    /// buttons for exploring and for draws, and only on a gamepad, which has no key for them.
    /// </summary>
    private long? ExplainedButton
    {
        get
        {
            if (!GameView.IsPlayedWithKeys || SpokenStep is not { } step) return null;
            if (step.id == FirstCall) return TouchComponent.GetKey(GameView.ID_BUTTON, ButtonIds.AddResident << 16);
            if (IsPad && steps_.GetPadButton(step) is > 0 and var button) return TouchComponent.GetKey(GameView.ID_BUTTON, button);
            return WantedMenu is { } menu && (step.id < FirstCall || IsPad && steps_.GetPadButton(step) != null)
                ? TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | menu) : null;
        }
    }

    /// <summary>Whether the guide has explained which key leads to this button.</summary>
    public bool HasToldWayTo(long button) => ExplainedButton is { } told && GetSpeech().Id == SpokenStep!.id
        && (SpokenStep.id == FirstCall ? button >> 16 == told >> 16 : button == told);

    /// <summary>That the mouse wheel zooms is only explained with her full words, which most players see once.</summary>
    private string GetWayToSeeMore() => SpokenStep is { id: FirstFog } && Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Mouse
        ? "<br>" + Language.LT("The wheel shows more<br>of the land.") : "";

    private string GetWayToButtons()
    {
        if (ExplainedButton == null) return "";
        return "<br>" + Language.LT(!IsPad ? "Tab leads there, Return opens it."
            : WantedMenu is { } menu ? ButtonKeys.TellTrigger(menu) : "Push the right stick sideways,<br>then press A.");
    }
}
