/*
 * Shows a surveyor walking home with a greeting, drawn anew each frame from loopCounter_, until
 * the select key closes the scene.
 */
namespace form;

/// <summary>A surveyor is back.</summary>
[Menu(SubForm.TYPE_RETURN_FROM_SURVEY, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class ReturnFromSurvey(Entity surveyor) : SubForm
{
    private readonly Entity surveyor_ = surveyor;

    /// <summary>
    /// The right soft key is set to none, so select is the only key handled here.
    /// </summary>
    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g) =>
        DrawWalkScene(g, LT("調査完了"), LT("<0>さん<br>調査から帰ってきました", surveyor_.human.name), () =>
        {
            DrawHuman(g, surveyor_, 120, 85, 0, ResChara.ArmedWalk, Direction.DOWN, loopCounter_);
            DrawWalkerBalloon(g, LT("ただいま"), 120, 61, loopCounter_);
        });
}
