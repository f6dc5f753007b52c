/*
 * Holds the game's loaded resource sets and hands them out in two ways. Code that knows a set only
 * by its number stores it with SetRecourceManager and asks GetResourceManager for it; code that
 * draws with one particular set reads the property without the underscore. Both ways end at the
 * same nullable field, so a set that is stored by number shows at once through its property, and
 * storing null takes it away again. A set therefore has to be stored before its property is used.
 */
namespace main;

// The resource sets: an archive with pictures, sprites and sounds for each kind of thing.
public sealed partial class AppData
{
    /// <summary>
    /// A set's number is the key by which both switches below find its field. A new set takes the
    /// value of RSRES_END, which then moves up by one, and needs a field and a line in each switch.
    /// </summary>
    public const int RSRES_XLS = 0;
    public const int RSRES_EVENT = 1;
    public const int RSRES_SOUND = 2;
    public const int RSRES_TITLE = 3;
    public const int RSRES_COM = 4;
    public const int RSRES_COM2 = 5;
    public const int RSRES_GAME = 6;
    public const int RSRES_GAME2 = 7;
    public const int RSRES_FUKIDASHI = 8;
    public const int RSRES_CHIP = 9;
    public const int RSRES_FURNITURE = 10;
    public const int RSRES_CHARA = 11;
    public const int RSRES_BODY = 12;
    public const int RSRES_EYE = 13;
    public const int RSRES_FACE = 14;
    public const int RSRES_FOOT = 15;
    public const int RSRES_HAND = 16;
    public const int RSRES_MOUTH = 17;
    public const int RSRES_SHADOW = 18;
    public const int RSRES_SHOES = 19;
    public const int RSRES_NATURE = 20;
    public const int RSRES_WALL = 21;
    public const int RSRES_MONSTER = 22;
    public const int RSRES_BUILDING = 23;
    /// <summary>
    /// The number of the set behind resNum_, not a count of the sets; RSRES_END is the one that
    /// bounds them.
    /// </summary>
    public const int RSRES_NUM = 24;
    public const int RSRES_WEAPON = 25;
    public const int RSRES_GAUGE = 26;
    public const int RSRES_MATERIAL = 27;
    public const int RSRES_EFFECT = 28;
    public const int RSRES_VEHICLE = 29;
    public const int RSRES_GADGET = 30;
    public const int RSRES_BODY_EX = 31;
    public const int RSRES_AIRSHIP = 32;
    public const int RSRES_GACHA = 33;
    public const int RSRES_MAP = 34;
    public const int RSRES_BATTLE = 35;
    public const int RSRES_EXPEDITION = 36;
    /// <summary>
    /// One above the highest number, so the sets run from 0 to 36 and a loop over them stops before
    /// this value.
    /// </summary>
    public const int RSRES_END = 37;

    /// <summary>
    /// Null until a set is stored, and again after null is stored. Code that can't be sure that a
    /// set is loaded has to test the field, as the properties further down hide the null from the
    /// compiler.
    /// </summary>
    public ResourceManager? resEvent_;
    /// <summary>
    /// Neither switch has a line for RSRES_SOUND, so this field changes only by direct assignment,
    /// and GetResourceManager(2) gives null even while it's filled.
    /// </summary>
    public ResourceManager? resSound_;
    public ResourceManager? resCom_;
    public ResourceManager? resCom2_;
    public ResourceManager? resGame_;
    public ResourceManager? resGame2_;
    public ResourceManager? resFukidashi_;
    public ResourceManager? resChip_;
    public ResourceManager? resFurniture_;
    public ResourceManager? resChara_;
    public ResourceManager? resBody_;
    public ResourceManager? resEye_;
    public ResourceManager? resFace_;
    public ResourceManager? resFoot_;
    public ResourceManager? resHand_;
    public ResourceManager? resMouth_;
    public ResourceManager? resShadow_;
    public ResourceManager? resShoes_;
    public ResourceManager? resNature_;
    public ResourceManager? resWall_;
    public ResourceManager? resMonster_;
    public ResourceManager? resBuilding_;
    public ResourceManager? resNum_;
    public ResourceManager? resWeapon_;
    public ResourceManager? resGauge_;
    public ResourceManager? resMaterial_;
    public ResourceManager? resEffect_;
    public ResourceManager? resVehicle_;
    public ResourceManager? resGadget_;
    public ResourceManager? resBodyEx_;
    /// <summary>
    /// Also out of reach by number: 32 matches no line in either switch, so whoever loads this set
    /// assigns the field itself. The same holds for resExpedition_ and 36.
    /// </summary>
    public ResourceManager? resAirship_;
    public ResourceManager? resGacha_;
    public ResourceManager? resBattle_;
    public ResourceManager? resExpedition_;

    // The same sets, declared as never null: whoever draws with a set has loaded it.

    public ResourceManager resEvent => resEvent_!;
    /// <summary>
    /// The exclamation mark only silences the compiler and tests nothing at run time. When the set
    /// isn't loaded, the property returns null, and the failure shows up later, where the set is
    /// first used.
    /// </summary>
    public ResourceManager resCom => resCom_!;
    public ResourceManager resCom2 => resCom2_!;
    public ResourceManager resGame => resGame_!;
    public ResourceManager resGame2 => resGame2_!;
    public ResourceManager resFurniture => resFurniture_!;
    public ResourceManager resChara => resChara_!;
    public ResourceManager resBody => resBody_!;
    public ResourceManager resFoot => resFoot_!;
    public ResourceManager resHand => resHand_!;
    public ResourceManager resWall => resWall_!;
    public ResourceManager resMonster => resMonster_!;
    public ResourceManager resBuilding => resBuilding_!;
    public ResourceManager resNum => resNum_!;
    public ResourceManager resGauge => resGauge_!;
    public ResourceManager resMaterial => resMaterial_!;
    public ResourceManager resEffect => resEffect_!;
    public ResourceManager resGadget => resGadget_!;
    public ResourceManager resAirship => resAirship_!;
    public ResourceManager resGacha => resGacha_!;
    public ResourceManager resBattle => resBattle_!;
    public ResourceManager resExpedition => resExpedition_!;

    /// <summary>Null while a set isn't loaded. Sets that only one screen uses aren't found here; −1 is the framework's own.</summary>
    public ResourceManager? GetResourceManager(int rsId) => rsId switch
    {
        -1 => IApplication.GetCurrentApp()?.GetResource(),
        RSRES_EVENT => resEvent_,
        RSRES_COM => resCom_,
        RSRES_COM2 => resCom2_,
        RSRES_GAME => resGame_,
        RSRES_GAME2 => resGame2_,
        RSRES_FUKIDASHI => resFukidashi_,
        RSRES_CHIP => resChip_,
        RSRES_FURNITURE => resFurniture_,
        RSRES_CHARA => resChara_,
        RSRES_BODY => resBody_,
        RSRES_EYE => resEye_,
        RSRES_FACE => resFace_,
        RSRES_FOOT => resFoot_,
        RSRES_HAND => resHand_,
        RSRES_MOUTH => resMouth_,
        RSRES_SHADOW => resShadow_,
        RSRES_SHOES => resShoes_,
        RSRES_NATURE => resNature_,
        RSRES_WALL => resWall_,
        RSRES_MONSTER => resMonster_,
        RSRES_BUILDING => resBuilding_,
        RSRES_NUM => resNum_,
        RSRES_WEAPON => resWeapon_,
        RSRES_GAUGE => resGauge_,
        RSRES_MATERIAL => resMaterial_,
        RSRES_EFFECT => resEffect_,
        RSRES_VEHICLE => resVehicle_,
        RSRES_GADGET => resGadget_,
        RSRES_BODY_EX => resBodyEx_,
        RSRES_GACHA => resGacha_,
        RSRES_BATTLE => resBattle_,
        _ => null,
    };

    /// <summary>
    /// Puts a set into the field that belongs to its number; null marks the set as not loaded. The
    /// replaced set isn't released here, so a caller that wants to release it must fetch it first.
    /// </summary>
    public void SetRecourceManager(int rsId, ResourceManager? set)
    {
        // There is no default line: a number without a case, such as 0, 32 or the framework's −1,
        // is dropped without an error. The cases mirror those of GetResourceManager; if a pair
        // differed, a set would be stored where nobody finds it by number.
        switch (rsId)
        {
            case RSRES_EVENT: resEvent_ = set; break;
            case RSRES_COM: resCom_ = set; break;
            case RSRES_COM2: resCom2_ = set; break;
            case RSRES_GAME: resGame_ = set; break;
            case RSRES_GAME2: resGame2_ = set; break;
            case RSRES_FUKIDASHI: resFukidashi_ = set; break;
            case RSRES_CHIP: resChip_ = set; break;
            case RSRES_FURNITURE: resFurniture_ = set; break;
            case RSRES_CHARA: resChara_ = set; break;
            case RSRES_BODY: resBody_ = set; break;
            case RSRES_EYE: resEye_ = set; break;
            case RSRES_FACE: resFace_ = set; break;
            case RSRES_FOOT: resFoot_ = set; break;
            case RSRES_HAND: resHand_ = set; break;
            case RSRES_MOUTH: resMouth_ = set; break;
            case RSRES_SHADOW: resShadow_ = set; break;
            case RSRES_SHOES: resShoes_ = set; break;
            case RSRES_NATURE: resNature_ = set; break;
            case RSRES_WALL: resWall_ = set; break;
            case RSRES_MONSTER: resMonster_ = set; break;
            case RSRES_BUILDING: resBuilding_ = set; break;
            case RSRES_NUM: resNum_ = set; break;
            case RSRES_WEAPON: resWeapon_ = set; break;
            case RSRES_GAUGE: resGauge_ = set; break;
            case RSRES_MATERIAL: resMaterial_ = set; break;
            case RSRES_EFFECT: resEffect_ = set; break;
            case RSRES_VEHICLE: resVehicle_ = set; break;
            case RSRES_GADGET: resGadget_ = set; break;
            case RSRES_BODY_EX: resBodyEx_ = set; break;
            case RSRES_GACHA: resGacha_ = set; break;
            case RSRES_BATTLE: resBattle_ = set; break;
        }
    }

    // Offered, but not used by this game.

    public ResourceManager resChip => resChip_!;
}
