/*
 * Draws the effects of the world, such as damage numbers, gains, balloons and trails, from their
 * current frame. DrawDynamic turns each entity's position into a screen position, and Draw chooses
 * the picture by effect type, leaving the longer ones to helpers. The code only reads the effect;
 * value1 and value2 change their meaning with the type, so a new type must agree with whoever
 * creates the effect. Render modes, fonts and matrices are pushed and popped in pairs, and
 * visibility is tested before a push so that an early exit leaves none behind.
 */
using static ecs.EffectComponent;

namespace ecs;

public sealed partial class EffectSystem
{
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;
    /// <summary>Frames for which numbers fade.</summary>
    private const int Fade = 10;

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity e in subset_)
        {
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            Draw(g, e, e.effect, pos.x, pos.y);
        }
    }

    private void Draw(Graphics g, Entity e, EffectComponent effect, int x, int y)
    {
        int frame = effect.frame;
        switch (effect.type)
        {
            case TYPE_NORMAL:
                // Nothing is drawn while the frame is still negative, when the effect has depth
                // set, or when its resource cannot be found.
                if (frame < 0 || effect.depth || apdat_.GetResourceManager(e.seb.res) is not { } resource) break;
                if (e.hasImage) resource.DrawSebImg(g, x, y, e.seb.id, frame, e.image.texId, scale: effect.scale, anchor: TopLeft);
                else resource.DrawSeb(g, x, y, e.seb.id, frame);
                break;
            case TYPE_DAMAGE_NUM:
                // The number shakes at first, less with each frame.
                int shake = frame > 5 ? 0 : frame % 2 == 0 ? 2 * frame - 12 : 12 - 2 * frame;
                // Grows from 50 to 200 percent over three frames, then shrinks to 100 over the
                // next five, so the number settles at frame 8. The effect's own scale is
                // multiplied in afterwards.
                int size = frame < 3 ? Graph.Easing(50, 200, 3, frame, 100) : Graph.Easing(200, 100, 5, frame - 3, 80);
                bool fades = BeginFading(g, effect);
                apdat_.DrawNumImage(g, effect.value1, e.seb.id, x, y + shake, Graphics.ANCHOR_CENTER, sign: true, size * effect.scale / 100);
                if (fades) g.PopRenderMode();
                break;
            case TYPE_RECOVERY_NUM:
                // The variable belongs to the whole switch, though it is declared under
                // TYPE_DAMAGE_NUM; each section that uses it must assign it first.
                fades = BeginFading(g, effect);
                apdat_.DrawNumImage(g, effect.value1, e.seb.id, x, y, Graphics.ANCHOR_CENTER, sign: true,
                    Graph.Easing(200, 100, 10, frame, 80) * effect.scale / 100);
                if (fades) g.PopRenderMode();
                break;
            case TYPE_JUMP_NUM:
                fades = BeginFading(g, effect);
                apdat_.GetResourceManager(e.seb.res)?.DrawNum(g, effect.value1, x, y, e.seb.id, Graphics.ANCHOR_CENTER, 0, scale: 100, layer: -1);
                if (fades) g.PopRenderMode();
                break;
            case TYPE_TIME:
                (int minutes, int seconds) = Math.DivRem(effect.value1 / Define.UPDATES_PER_SECOND, 60);
                // Sixteen characters are enough: even int.MaxValue seconds make "35791394:07",
                // which has eleven. Under a minute only the seconds appear, so 45 seconds give
                // "45" and 125 give "2:05".
                Span<char> time = stackalloc char[16];
                int length;
                _ = minutes != 0 ? time.TryWrite($"{minutes}:{seconds:D2}", out length) : seconds.TryFormat(time, out length);
                apdat_.DrawNumImage(g, time[..length], ResCom.DigitsClock, x, y, Graphics.ANCHOR_CENTER);
                break;
            case TYPE_NUMBER:
                apdat_.DrawNumImage(g, effect.value1, e.seb.id, x, y, Graphics.ANCHOR_CENTER);
                break;
            // A parent that is gone or has no parameters fails the condition, and the effect goes
            // to the default section instead. The banner takes its place from the parent, not from
            // the effect's own entity, and so follows it.
            case TYPE_LEVEL_UP when effect.parent is { isDestroyed: false, hasParameter: true } parent:
                Pos at = AppData.ToScreenPos(parent, offsetsByCamera: true);
                DrawLevelUpEffect(g, at.x - 30, at.y - 55, frame, effect.value1, parent.parameter.Get(effect.value1)?.level ?? 0);
                break;
            // The last term moves the balloon by one pixel every ten frames: 0 for frames 0 to 9,
            // 1 for 10 to 19, then 0 again.
            case TYPE_WAREHOUSE_BALLOON: DrawWarehouseBalloon(g, effect, x, y + frame / 10 % 2); break;
            case TYPE_COLLECT_STAMINA: DrawCollectedStamina(g, effect, x, y); break;
            case TYPE_HOWAN: DrawPuff(g, e, x, y); break;
            case TYPE_ATTACK_STR:
                // An offset downwards: values 1 to 4 spring from 10 up to 0, while 0 springs from
                // 0 down to 10. The same value1 also picks the frame of the picture.
                int sunk = effect.value1 switch
                {
                    >= 1 and <= 4 => (int)Easing.ElasticOut(10, 0, 15, frame),
                    0 => (int)Easing.ElasticOut(0, 10, 15, frame),
                    _ => 0
                };
                apdat_.resGame.DrawSebAnchor(g, x, y + sunk, e.seb.id, effect.value1, e.seb.layer, Center);
                break;
            case TYPE_SKILL_BALLOON: DrawSkillBalloon(g, e, x, y + Graph.Easing(0, -5, 5, frame, 80)); break;
            case TYPE_TRAIL:
                PositionComponent camera = world_.camera.position;
                g.SetColor(255, 255, 255, Graph.Easing(128, 0, effect.maxFrame, frame, -100));
                // x and y already include the camera, but the far end is stored in world
                // coordinates, so the camera has to be subtracted here.
                g.DrawLine(x, y, effect.value1 - (int)camera.x, effect.value2 - (int)camera.y, 2);
                break;
            case TYPE_EQUIP_LEVEL_UP:
                if (!apdat_.IsInOffscreen(e, Center)) break;
                int alpha = Graph.Easing(255, 0, effect.maxFrame, frame, -100);
                g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
                apdat_.resCom.DrawSebAnchor(g, x, y, e.seb.id, Center);
                g.PopRenderMode();
                break;
            case TYPE_AROUND_EFFECT:
                if (frame >= 0 && apdat_.IsInOffscreen(e, Graphics.ANCHOR_CENTER)) DrawAroundEffect(g, effect, x, y);
                break;
            default:
                if (IsGetEffect(effect.type)) DrawGetEffect(g, effect, x, y);
                break;
        }
    }

    /// <summary>
    /// Runs draw between a push and its pop, so callers need not pair them. The two strengths add
    /// up to 255, which requires alpha to stay within 0 and 255.
    /// </summary>
    private static void DrawWithAlpha(Graphics g, int alpha, Action draw)
    {
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        draw();
        g.PopRenderMode();
    }

    /// <returns>Whether a drawing mode is to be taken back afterwards.</returns>
    private static bool BeginFading(Graphics g, EffectComponent effect)
    {
        // Counts from the end of the effect. With maxFrame 40, frame 30 has ten frames left and is
        // drawn plainly; frame 31 is step 1 of the fade.
        if (effect.maxFrame - effect.frame >= Fade) return false;
        int alpha = Graph.Easing(255, 0, Fade, effect.frame - effect.maxFrame + Fade, 100);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        return true;
    }

    /// <summary>
    /// The fade lies at frames 30 to 40 whatever maxFrame is, so frame 35 is step 5 of 10.
    /// </summary>
    private static int GetFadeOfGain(EffectComponent effect) => Graph.Easing(255, 0, 10, effect.frame - 30, 80);

    /// <summary>An icon of what was gained, and how many.</summary>
    private static void DrawGetEffect(Graphics g, EffectComponent effect, int x, int y)
    {
        if (!apdat_.IsInOffscreen(x - 15, y, 30, 12)) return;
        // Adds 16 for the icon and halves the sum, which centres icon and number together on x. A
        // number 14 wide gives 15: the icon starts at x - 15 and the number ends at x + 15.
        int half = (apdat_.GetNumImageWidth(effect.value1, apdat_.resCom, ResCom.DigitsStandard, 100) + 16) / 2;
        DrawWithAlpha(g, GetFadeOfGain(effect), () =>
        {
            DrawGainedIcon(g, effect.type, effect.value2, x - half, y);
            apdat_.resCom.DrawNum(g, effect.value1, x + half, y + 1, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT, layer: -1);
        });
    }

    /// <summary>
    /// The type decides which table id points into; for TYPE_GET_POINT it is a frame of the icon
    /// picture. A type without a case draws no icon, though the caller still prints the number.
    /// </summary>
    private static void DrawGainedIcon(Graphics g, int type, int id, int x, int y)
    {
        switch (type)
        {
            case TYPE_GET_POINT: apdat_.resCom.DrawSeb(g, x, y, ResCom.MaterialIcons, id); break;
            case TYPE_GET_EQUIP: SubForm.DrawEquipIcon(g, x, y, Data.equipData[id], TopLeft); break;
            case TYPE_GET_FURNITURE: SubForm.DrawFurnitureIcon(g, x + 10, y + 5, Data.mapChipData[id], TopLeft); break;
            case TYPE_GET_ITEM: SubForm.DrawItemIcon(g, x, y, Data.itemData[id], TopLeft); break;
            case TYPE_GET_VALUABLE: SubForm.DrawValuable(g, x, y, Data.valuableData[id], TopLeft); break;
            case TYPE_GET_SKILL: SubForm.DrawSkillIcon(g, x, y, Data.skillData[id], TopLeft); break;
            case TYPE_GET_COLLECTION: SubForm.DrawCollectionIcon(g, x, y, Data.collectionData[id], TopLeft); break;
            case TYPE_GET_JOB:
                // A job is shown by two people, one of each gender, 15 pixels apart.
                for (int gender = 0; gender < 2; gender++)
                    SubForm.DrawHuman(g, Data.jobData[id], gender, x + 11 + 15 * gender, y + 11, 0, 0, Direction.RIGHT, frame: 0);
                break;
        }
    }

    private static void DrawCollectedStamina(Graphics g, EffectComponent effect, int x, int y)
    {
        // Measured before the visibility test, since the tested area is as wide as icon and number
        // together.
        int width = apdat_.GetNumImageWidth(effect.value1, apdat_.resCom, ResCom.DigitsStandard, 100) + 16, half = width / 2;
        if (!apdat_.IsInOffscreen(x - half, y, width, 12)) return;
        DrawWithAlpha(g, GetFadeOfGain(effect), () =>
        {
            apdat_.resEffect.DrawSeb(g, x - half + 1, y - 3, ResEffect.StaminaDrop, 0);
            apdat_.resCom.DrawNum(g, effect.value1, x + half, y, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT, layer: -1);
        });
    }

    /// <summary>Tells by how much a new warehouse has raised the limit of what its town can store.</summary>
    private static void DrawWarehouseBalloon(Graphics g, EffectComponent effect, int x, int y)
    {
        if (!apdat_.IsInOffscreen(x - 24, y - 45, 48, 40)) return;
        // value1 is an index into the map chips, and the chip's facility leads on to the
        // warehouse. The chip must therefore belong to a warehouse facility.
        MapChipData chip = Data.mapChipData[effect.value1];
        WarehouseData warehouse = Data.warehouseData[chip.facilityData.dataId];
        apdat_.resGame.DrawSeb(g, x, y - 5, ResGame.WarehouseBalloon);
        g.DrawString("<pic=" + Param.PicKeys[warehouse.materialType] + ">", x - 20, y - 36, TopLeft);
        g.PushFont(10);
        g.SetColor(AppData.ColorBlack);
        g.DrawString(Language.LT("上限"), x - 6, y - 35, TopLeft);
        g.PopFont();
        // The capacity counts per cell of the whole building: sizes 1 by 1 with units 2 by 2 and a
        // capacity of 50 give 200.
        int capacity = chip.sizeWidth * chip.unitWidth * chip.sizeHeight * chip.unitHeight * warehouse.capacity;
        apdat_.resCom.DrawNum(g, Language.LT("+<0>", capacity.ToString()), x, y - 23, ResCom.DigitsStandard, Graphics.ANCHOR_CENTER, layer: -1);
    }

    private static void DrawPuff(Graphics g, Entity e, int x, int y)
    {
        if (!apdat_.IsInOffscreen(e, Center)) return;
        EffectComponent effect = e.effect;
        float size = Easing.BackOut(1f, 4f, effect.maxFrame, effect.frame);
        // BackOut overshoots its target before settling, so on the way to 0 it drops below it.
        // Without the clamp alpha would be negative and its counterpart above 255.
        DrawWithAlpha(g, Math.Clamp(Easing.BackOut(255, 0, effect.maxFrame, effect.frame), 0, 255), () =>
        {
            // Scaling is done around x and y, so the puff grows in place instead of drifting
            // across the screen.
            g.PushMatrixOfPlace(Matrix.ScaleTemporary(size, size, x, y));
            apdat_.GetResourceManager(e.seb.res)?.DrawSebAnchor(g, x, y, e.seb.id, Center);
            g.PopMatrixOfPlace();
        });
    }

    private static void DrawSkillBalloon(Graphics g, Entity e, int x, int y)
    {
        EffectComponent effect = e.effect;
        // Fades in over the first five frames, while the caller lifts the balloon by 5 pixels over
        // the same span.
        DrawWithAlpha(g, Graph.Easing(0, 255, 5, effect.frame, 80), () =>
        {
            apdat_.resGame.DrawSebAnchor(g, x, y, e.seb.id, effect.value2, Graphics.ANCHOR_CENTER);
            g.PushFont(9);
            // The balloon of the player's own people is light, so its letters are dark.
            g.SetColor(effect.value2 == 0 ? AppData.ColorBlack : AppData.ColorWhite);
            g.DrawString(Data.skillData[effect.value1].name + "!", x, y + 11, Center);
            g.PopFont();
        });
    }

    /// <summary>A board above a facility. It first names what the facility gains, then says how much.</summary>
    private static void DrawAroundEffect(Graphics g, EffectComponent effect, int x, int y)
    {
        apdat_.resGame.DrawSebAnchor(g, x, y, ResGame.EffectBoard, Graphics.ANCHOR_CENTER);
        // Two numbers share value1: the category in the upper 16 bits and the parameter in the
        // lower 16. For example, 131077 is 2 * 65536 + 5, so category 2 and parameter 5.
        int category = effect.value1 >> 16, parameter = effect.value1 & 0xFFFF;
        g.PushFont(8);
        g.SetColor(AppData.ColorBlack);
        if (effect.frame < 20) g.DrawString(Language.LT(FacilityData.AroundEffect.CategoryNames[category]), x, y + 19, Center);
        else
        {
            string value = Language.LT(FacilityData.AroundEffect.CategoryValueFormats[category], effect.value2.ToString());
            // Only this category needs the parameter, whose icon stands left of the amount. The 8
            // added to the width makes room for it, keeping the pair centred.
            if (category == FacilityData.AroundEffect.CategoryExp)
            {
                int half = (g.StringWidth(value) + 8) / 2;
                SubForm.DrawParameterIcon(g, x - half, y + 17, parameter, scale: 50);
                g.DrawString(value, x + half, y + 19, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_MIDDLE);
            }
            else g.DrawString(value, x, y + 19, Center);
        }
        g.PopFont();
    }

    /// <summary>The old level turns into the new one.</summary>
    public static void DrawLevelUpEffect(Graphics g, int x, int y, int frame, int paramId, int newLevel)
    {
        // In this language the banner and icon move 4 pixels left and the number 4 right, which
        // widens the gap between them.
        int narrow = MyFormBase.ZhCN() ? 4 : 0;
        apdat_.resGame.DrawSeb(g, x - narrow, y, ResGame.LevelUpBanner, frame);
        // Icon and number are placed relative to the first sprite of the current frame, so they
        // move along with the banner. A frame without that sprite shows the banner alone.
        if (apdat_.resGame.seb[ResGame.LevelUpBanner].GetSprite(frame, 0) is not { } sprite) return;
        (int dx, int dy) = (x + sprite[Seb.SP_TRANS_X], y + sprite[Seb.SP_TRANS_Y]);
        SubForm.DrawParameterIcon(g, dx + 8 - narrow, dy + 18, paramId);
        // With newLevel 8, frames 0 to 3 show 7 in standard digits and later frames show 8 in
        // yellow.
        bool old = frame < 4;
        apdat_.DrawNumImage(g, old ? newLevel - 1 : newLevel, old ? ResCom.DigitsStandard : ResCom.DigitsYellow, dx + 35 + narrow, dy + 21,
            Graphics.ANCHOR_LEFT);
    }
}
