/*
 * Draws residents, monsters, eggs and scene characters for the menus, and the list and equipment
 * boxes built on them. Both DrawHuman overloads fill one slot array, through TakeSlots, with the
 * picture numbers of a figure's parts; DrawFigure turns these into images for the pose and
 * direction, and DrawPart puts the sprites on the screen. DrawMonster goes straight to DrawPart.
 * The slot and image arrays are static and reused, so one figure must be finished before the slots
 * of the next are taken, and two threads can't draw figures at once.
 */
namespace form;

// People, monsters and eggs as the menus show them.
public abstract partial class SubForm
{
    public const int HUMAN_LIST_BOX_CHIP_W = 208, HUMAN_LIST_BOX_CHIP_H = 42;
    /// <summary>The equipment in the order in which menus show it.</summary>
    public static readonly int[] EQUIP_SLOTS =
        [EquipComponent.SLOT_HEAD, EquipComponent.SLOT_WEAPON, EquipComponent.SLOT_SHIELD, EquipComponent.SLOT_BODY, EquipComponent.SLOT_ACCESSORY];
    /// <summary>
    /// Both arrays run parallel to EQUIP_SLOTS: they are indexed by the position in the menu, not
    /// by the slot number. A change to the order there has to be made here too.
    /// </summary>
    public static readonly string[] EQUIP_SLOT_NAMES = ["あたま", "武器", "盾", "防具", "ｱｸｾｻﾘ"], EQUIP_SLOT_OMIT_NAMES = ["頭", "武器", "盾", "防具", "ｱｸｾ"];

    /// <summary>
    /// The row of Data.mapChipData that DrawEggMaterial lays under an egg when grass is asked for.
    /// </summary>
    private const int GrassChip = 246;

    // The pictures of a figure's parts: −1 and −2 aren't drawn.
    private static readonly int[] plainSlots_ = [0, 0, 0, -2, 0, -1, -1, -2, -2, -2, 0, 0, 0, -1, -1, -1, -1],
        lookoutSlots_ = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, -2, -2, -2, -2, -2, 4],
        cartSlots_ = [-2, -2, -2, -2, 0, -2, -2, -2, -2, -2, -2, -2, -2, -2, -2, 18, -2],
        barrowSlots_ = [0, -1, -1, -1, 0, -1, -1, -2, -2, -2, -1, -1, -1, -1, -1, 19, -1];

    // The pictures of the parts of the figure that is being drawn.
    private static readonly int[] figureSlots_ = new int[17];
    /// <summary>
    /// Kept between calls to spare an allocation per figure. DrawFigure replaces it when a pose has
    /// another number of parts.
    /// </summary>
    private static int[] figureImages_ = [];

    protected static readonly int frameOuter_ = Graphics.GetColorOfRGB(209, 152, 92), frameInner_ = Graphics.GetColorOfRGB(240, 217, 168),
        frameFill_ = Graphics.GetColorOfRGB(254, 250, 232), emptyBorder_ = Graphics.GetColorOfRGB(226, 196, 146),
        emptyFill_ = Graphics.GetColorOfRGB(240, 221, 180),
        portraitBorder_ = Graphics.GetColorOfRGB(46, 52, 82), portraitFill_ = Graphics.GetColorOfRGB(84, 92, 130),
        emptySlot_ = Graphics.GetColorOfRGB(82, 76, 21), usedSlot_ = Graphics.GetColorOfRGB(255, 255, 0), slotName_ = Graphics.GetColorOfRGB(117, 113, 78);

    /// <summary>Draws a resident with the clothes, the weapon and the shield that they have now.</summary>
    /// <param name="animType">One of the poses of <see cref="HumanResourceSet"/>.</param>
    public static void DrawHuman(Graphics g, Entity? entity, int x, int y, int animType, int sebId, int dir, int frame, int scale = 100)
    {
        // An entity can be destroyed while a menu still holds it, so such a figure is left out,
        // just like null.
        if (entity is not { isDestroyed: false }) return;
        int[] worn = entity.human.imgIds, slots;
        switch (animType)
        {
            case HumanResourceSet.TYPE_LOOKOUT:
                slots = TakeSlots(lookoutSlots_);
                // Slots 0 to 10 come from the resident. The pattern's −2 in slots 11 to 15 stays,
                // so neither weapon (11) nor shield (12) is drawn. The copy throws if imgIds has
                // fewer than 11 entries.
                Array.Copy(worn, slots, 11);
                break;
            case HumanResourceSet.TYPE_CART:
                slots = TakeSlots(cartSlots_);
                // Slot 4 is the head, the one part taken from the resident here; the pattern's 18
                // in slot 15 stays as it is.
                slots[4] = worn[4];
                break;
            case HumanResourceSet.TYPE_WHEELBARROW:
                slots = TakeSlots(barrowSlots_);
                (slots[0], slots[4]) = (worn[0], worn[4]);
                break;
            default:
                slots = TakeSlots(plainSlots_);
                // The job overload shows what most of these are: 1 is the body, 2 the feet, 4 the
                // head and 10 the hands. The other slots keep the pattern's values until weapon
                // and shield are set below.
                foreach (int i in (ReadOnlySpan<int>)[0, 1, 2, 4, 10]) slots[i] = worn[i];
                // Only a few poses have pictures of residents in a bath or in bandages. In all other poses the job's clothes are drawn.
                if (!HumanResourceSet.HasOwnBody(animType)) slots[1] = entity.human.job.imgBodys[entity.human.gender];
                (slots[11], slots[12]) = (entity.equip.weapon.img, entity.equip.shield.img);
                break;
        }
        DrawFigure(g, slots, x, y, animType, sebId, dir, frame, scale: scale);
    }

    /// <summary>Draws what people of a job look like, whether the realm has one or not. −1 stands for the job's own weapon or shield.</summary>
    public static void DrawHuman(
        Graphics g, JobData job, int gender, int x, int y, int animType, int sebId, int dir, int frame, int scale = 100, int weaponId = -1, int shieldId = -1)
    {
        // Slot 0 keeps the pattern's 0 here, as a job has no resident whose picture could fill it.
        int[] slots = TakeSlots(plainSlots_);
        (slots[1], slots[2], slots[4], slots[10]) = (job.imgBodys[gender], job.imgFoots[gender], job.imgHeads[gender], job.imgHands[gender]);
        slots[11] = Data.equipData[weaponId == -1 ? job.weapon : weaponId].img;
        slots[12] = Data.equipData[shieldId == -1 ? job.shield : shieldId].img;
        DrawFigure(g, slots, x, y, animType, sebId, dir, frame, scale: scale);
    }

    /// <summary>
    /// Answers the shared array, not a new one: the next call overwrites it. The pattern replaces
    /// all 17 entries, so nothing of the previous figure is left; a shorter pattern would let old
    /// parts show through, and a longer one throws.
    /// </summary>
    private static int[] TakeSlots(int[] pattern)
    {
        pattern.CopyTo(figureSlots_, 0);
        return figureSlots_;
    }

    /// <summary>
    /// Sprites, sets and images belong together by index: sets[i] is the resource manager of part
    /// i, images[i] the picture in it, and sprites[i] its place and cut-out.
    /// </summary>
    private static void DrawFigure(Graphics g, int[] slots, int x, int y, int pose, int sebId, int dir, int frame, int scale)
    {
        var apdat = AppData.GetInstance();
        // The directions of an animation are consecutive entries, so sebId has to be that of the
        // first one.
        Seb seb = apdat.resChara.seb[sebId + dir];
        // Callers may pass a counter that keeps running, as it wraps here. Math.Max prevents a
        // division by zero for an animation without frames.
        int[]?[] sprites = seb.GetSprites(frame % Math.Max(seb.GetMaxFrame(), 1));
        // RIGHT and DOWN show the figure from the front; the other directions use the pictures of
        // its back.
        bool front = dir is Direction.RIGHT or Direction.DOWN;
        int[] sets = (front ? HumanResourceSet.FRONT_RES_IDS : HumanResourceSet.BACK_RES_IDS)[pose];
        if (figureImages_.Length != sets.Length) figureImages_ = new int[sets.Length];
        int[] images = figureImages_;
        // SetImgIds works out the picture of each part from the slots. It gets a local variable by
        // reference, so if it put another array there, figureImages_ would still hold its own.
        AnimationSet.SetImgIds(ref images, pose, slots, dir);
        // Parts are drawn in the order of their index, so later ones cover earlier ones. A
        // negative set or picture, a missing sprite or a texture of −1 leaves a part out;
        // otherwise the sprite's texture number isn't used, as the picture comes from sets and
        // images.
        for (int i = 0; i < Math.Min(sprites.Length, sets.Length); i++)
            if (sets[i] >= 0 && images[i] >= 0 && sprites[i] is { } sprite && sprite[Seb.SP_TEX_ID] != -1)
                DrawPart(g, apdat.GetResourceManager(sets[i])?.GetImage(images[i]), sprite, x, y, scale);
    }

    /// <summary>
    /// x and y are the figure's origin and aren't scaled; the sprite's offset from it is. With an
    /// offset of −15 and a scale of 50 the part moves by −7, as the division rounds towards zero.
    /// </summary>
    private static void DrawPart(Graphics g, Image? image, int[] sprite, int x, int y, int scale)
    {
        // A resource manager or picture that can't be found costs the figure this one part, not
        // the whole drawing.
        if (image == null) return;
        int flip = (sprite[Seb.SP_REVERS_U] != 0 ? Graphics.FLIP_HORIZONTAL : 0) | (sprite[Seb.SP_REVERS_V] != 0 ? Graphics.FLIP_VERTICAL : 0);
        int w = sprite[Seb.SP_W], h = sprite[Seb.SP_H], dx = sprite[Seb.SP_TRANS_X] * scale / 100, dy = sprite[Seb.SP_TRANS_Y] * scale / 100;
        if (flip != 0) g.SetFlipMode(flip);
        if (scale == 100) g.DrawImage(image, x + dx, y + dy, sprite[Seb.SP_U], sprite[Seb.SP_V], w, h);
        else
            g.DrawScaledImage(image, x + dx, y + dy, w * scale / 100, h * scale / 100, sprite[Seb.SP_U],
                sprite[Seb.SP_V], w, sheight: h);
        // The flip mode stays set on the Graphics, so without this everything drawn afterwards
        // would be mirrored. It goes back to none, not to a mode that the caller may have set.
        if (flip != 0) g.SetFlipMode(Graphics.FLIP_NONE);
    }

    // Monsters

    /// <param name="dispLayer">0 is the shadow, 1 the monster, −1 both.</param>
    public static void DrawMonster(Graphics g, MonsterData monster, int x, int y, int sebId, int dir, int frame, int scale = 100, int dispLayer = -1)
    {
        ResourceManager res = AppData.GetInstance().resMonster;
        Seb seb = res.seb[sebId + dir];
        int[]?[] sprites = seb.GetSprites(frame % Math.Max(seb.GetMaxFrame(), 1));
        // Sprite 0 takes picture 0 for every monster, sprite 1 the monster's own. Further sprites
        // are ignored.
        for (int i = 0; i < Math.Min(sprites.Length, 2); i++)
            if ((dispLayer == -1 || dispLayer == i) && sprites[i] is { } sprite && sprite[Seb.SP_TEX_ID] != -1)
                DrawPart(g, res.GetImage(i == 0 ? 0 : monster.img), sprite, x, y, scale);
    }

    /// <summary>Larger monsters are drawn at scales of their own; the largest have other sprites.</summary>
    public static void DrawMonsterEx(
        Graphics g, MonsterData monster, int x, int y, int S_SizeSebId, int dir, int frame, int S_SizeScale = 100, int M_SizeScale = 100, int L_SizeScale = 100,
        int XL_SizeScale = 100)
    {
        // S_SizeScale counts for all sizes, and the scale of the monster's own size is multiplied
        // with it: 50 for S_SizeScale and 60 for L_SizeScale draw a large monster at 50 * 60 / 100
        // = 30.
        int scale = monster.size switch { MonsterData.SIZE_S => 100, MonsterData.SIZE_M => M_SizeScale, MonsterData.SIZE_L => L_SizeScale, _ => XL_SizeScale };
        DrawMonster(g, monster, x, y, S_SizeSebId + (monster.size == MonsterData.SIZE_XL ? ResMonster.MonsterWalkXl : 0), dir, frame,
            S_SizeScale * scale / 100);
    }

    public void DrawEggMaterial(Graphics g, int x, int y, int frame, EggData eggData, int eggOffsetX = 0, int eggOffsetY = 0,
        bool grass = false, int scale = 100)
    {
        // The grass comes first so that the egg lies on top. It ignores the egg's offset and
        // scale, so an egg can be moved about while the ground stays still.
        if (grass && Data.mapChipData[GrassChip] is { } chip) apdat_.resFurniture.DrawSebImg(g, x, y, chip.seb, 0, chip.img);
        apdat_.resMaterial.DrawSebImg(g, x + eggOffsetX, y + eggOffsetY, ResMaterial.Box, frame, eggData.img, scale: scale);
    }

    /// <summary>Draws one of the characters that appear in scenes and shops.</summary>
    public static void DrawEventChara(Graphics g, int x, int y, int eventCharaId, bool flipHorizontal = false) =>
        DrawEventChara(g, x, y, AppData.EVENT_CHARA_UV[eventCharaId][0], AppData.EVENT_CHARA_UV[eventCharaId][1], flipHorizontal);

    /// <summary>
    /// x is the middle of the character and y its lower edge. u and v count cells of 30 dots: u = 2
    /// and v = 1 cut out the picture at (60, 30).
    /// </summary>
    public static void DrawEventChara(Graphics g, int x, int y, int u, int v, bool flipHorizontal)
    {
        if (flipHorizontal) g.SetFlipMode(Graphics.FLIP_HORIZONTAL);
        g.DrawImage(AppData.GetInstance().resCom2.GetImage(ResCom2.Images.EventCharacters), x - 15, y - 30, u * 30, v * 30, 30, 30);
        if (flipHorizontal) g.SetFlipMode(Graphics.FLIP_NONE);
    }

    // Lists of residents

    public void DrawHumanListBox(Graphics g, int x, int y, Entity? human, int rank, string name)
    {
        // Without a resident the frame, rank and name are still drawn, just no portrait. With one,
        // the portrait is built from job, gender and equipment, so it wears the job's clothes and
        // not the resident's imgIds.
        if (human == null) DrawHumanListBox(g, x, y, jobId: -1, gender: -1, rank, name, werapon: -1, shield: -1, empty: false);
        else
            DrawHumanListBox(g, x, y, human.human.jobId, human.human.gender, rank, name, human.equip.dataIds[EquipComponent.SLOT_WEAPON],
                shield: human.equip.dataIds[EquipComponent.SLOT_SHIELD], empty: false);
    }

    /// <summary>
    /// An empty place differs by the colours of its portrait field; the name is still written, for
    /// instance as a hint.
    /// </summary>
    public void DrawHumanListBoxEmpty(Graphics g, int x, int y, string name) =>
        DrawHumanListBox(g, x, y, jobId: -1, gender: -1, rank: -1, name, werapon: -1, shield: -1, empty: true);

    /// <summary>A portrait with rank and name; −1 leaves something out.</summary>
    public void DrawHumanListBox(Graphics g, int x, int y, int jobId, int gender, int rank, string? name, int werapon, int shield, bool empty)
    {
        Lib.FillBox3(g, x, y, HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H, frameOuter_, frameInner_, frameFill_);
        Lib.FillBox2(g, x + 2, y + 2, 28, 38, empty ? emptyBorder_ : portraitBorder_, empty ? emptyFill_ : portraitFill_);
        // x + 16 is the middle of the portrait field, which is 28 dots wide and starts at x + 2.
        // loopCounter_ keeps the figure moving. A werapon or shield of −1 falls back to the job's
        // own.
        if (jobId != -1 && gender != -1) DrawHuman(g, Data.jobData[jobId], gender, x + 16, y + 38, 0, ResChara.ArmedWait, Direction.RIGHT,
            frame: loopCounter_, weaponId: werapon, shieldId: shield);
        if (rank != -1)
        {
            g.PushFont(8);
            g.SetColor(Lib.WHITE);
            DrawStringShadow(g, LT("ﾗﾝｸ:<0>", rank), x + 16, y + 2, AppData.ColorLightGray, Graphics.ANCHOR_CENTER);
            g.PopFont();
        }
        if (name != null) g.DrawString2(name, x + 38, y + 8, TopLeft, Lib.BLACK);
    }

    /// <summary>
    /// Three copies in the shadow colour, to the right, below and diagonally, lie under the text.
    /// The text itself gets no colour here, so callers set it beforehand, as DrawHumanListBox does
    /// with white.
    /// </summary>
    public void DrawStringShadow(Graphics g, string str, int x, int y, int color, int anchor)
    {
        foreach ((int dx, int dy) in (ReadOnlySpan<(int, int)>)[(1, 0), (0, 1), (1, 1)]) g.DrawString2(str, x + dx, y + dy, anchor, color);
        g.DrawString2(str, x, y, anchor);
    }

    /// <summary>What a resident wears, in five small boxes.</summary>
    public void DrawEquipSlotMini(Graphics g, int x, int y, Entity resident)
    {
        g.PushFont(8);
        for (int i = 0; i < EQUIP_SLOTS.Length; i++, x += 21)
        {
            EquipData? equip = resident.equip.GetEquipData(EQUIP_SLOTS[i]);
            // A slot can hold no data at all or a piece of equipment that stands for nothing; both
            // count as empty.
            bool empty = equip == null || equip.Check(EquipData.FLAG_EMPTY);
            g.DrawRect2(x, y, 20, 20, empty ? emptySlot_ : usedSlot_);
            if (!empty) DrawEquipIcon(g, x + 10, y + 10, equip, Centre);
            else if (Jp()) g.DrawString2(EQUIP_SLOT_OMIT_NAMES[i], x + 10, y + 10, Centre, slotName_);
            else DrawSlotSign(g, EQUIP_SLOTS[i], x + 10, y + 10);
        }
        g.PopFont();
    }

    /// <summary>Other languages than Japanese have no names that fit into the box: a faint picture shows what could be worn there.</summary>
    private static void DrawSlotSign(Graphics g, int slot, int x, int y)
    {
        PushFade(g, 56);
        // The first fitting row of the table serves as the example. The table may have null rows,
        // hence the check; if nothing fits, Find answers null and DrawEquipIcon draws nothing.
        DrawEquipIcon(g, x, y, Array.Find(Data.equipData, equip => equip != null && equip.slot == slot && !equip.Check(EquipData.FLAG_EMPTY)), Centre);
        g.PopRenderMode();
    }

    /// <summary>A monster in a card; the largest at half their size.</summary>
    protected void DrawListMonster(Graphics g, MonsterData monster, int x, int y) =>
        DrawMonster(g, monster, x, y, monster.size == MonsterData.SIZE_XL ? ResMonster.MonsterWalkXl : ResMonster.MonsterWalk,
        Direction.RIGHT, loopCounter_, monster.size == MonsterData.SIZE_XL ? 50 : 100);
}
