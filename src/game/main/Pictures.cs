// Made from the catalogues of content/pictures and content/sounds by "dotnet run --project tools/content names".
namespace main;

public static class ResTitle
{
    public const int Landscape = 0; // landscape and sky of the title, covers the whole view
    public const int MenuButton = 1; // title button; code writes the word on it (size 16, grey with white rim), centred
    public const int Logo = 2; // game logo with the title, drawn at 50 %, hangs from its top centre
    public const int Fence = 3; // fence or leaves at the lower right corner
    public const int Hill = 4; // hill in front, moving a little (flags, grass); people walk before it
    public const int CloudsTop = 5; // clouds along the top edge, only on views up to 240 wide
    public const int Clouds = 6; // three clouds, one per frame
    public const int CloudBank = 7; // bank of clouds that parts; the last frame stays, so it is (nearly) empty
    public const int Birds = 8; // three kinds of birds, one per layer, flying right, centred
    public const int Leaves = 9; // three kinds of leaves, one per layer; each frame stays 16 updates
    public const int PersonRight = 10; // person walking right; its cells are cut from pictures 15 to 21
    public const int PersonLeft = 11; // the same walking left
    public const int LowerBorder = 12; // border along the lower edge, as wide as the view
}

public static class ResTitleChara
{
    public const int PlayerFigure = 10; // young king or queen standing, seen in the new game's choice; cell cut from picture 13 or 14

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int PlayerKing = 13; // young king on the sheet of the title people
        public const int PlayerQueen = 14; // young queen on the same sheet
    }
}

public static class ResCom
{
    public const int MapCursor = 0; // marker on the map cursor (a cell diamond), gone 40 frames after the last move
    public const int FingerEntry = 2; // finger pointing left at the end of the chosen list entry
    public const int FingerPen = 3; // finger that marks a choice or a name to edit; every menu steps it each frame
    public const int FingerSpare = 4; // only stepped by every menu, never drawn: same file as 3
    public const int SettingsArrows = 8; // layer 0 arrow left, layer 1 arrow right of a settings row
    public const int BuildTab = 17; // only its cell offset is read, to place the flash of a pressed build tab
    public const int BuildBox = 18;
    public const int DigitsStandard = 26; // standard digits, white or pale blue with dark rim; reads on dark and light
    public const int BalloonPieces = 28;
    public const int NumberDisc = 29; // disc behind a number, one frame per colour (callers use frame 0)
    public const int BarButton = 32; // button 24 high: frame 0 left cap 2 wide, 1 middle (stretched), 2 right cap 2 wide
    public const int CloseButton = 33; // X button in a window's top right corner
    public const int PageArrows = 40; // layer 0 arrow left, layer 1 arrow right, moving outwards
    public const int CoinHeap = 46; // heap of glints, only in a dialog kind that nothing opens
    public const int NextMarker = 47; // "tap to go on" marker of talk and event windows; also "can be used" in battle
    public const int DigitsYellow = 52; // as 26 in yellow: the new level in the level-up banner
    public const int CoinSmall = 55; // glint turning, before prices and as text picture "money"; also drawn at 200 %
    public const int GenderSign = 59; // 0 man, 1 woman
    public const int Padlock = 62; // padlock; text picture "lock"; puffs up to four times its size when a lock opens
    public const int NewBadge = 65; // NEW badge, also at 50 %
    public const int DigitsClock = 77; // smallest digits for clock and countdowns; ":" (frame 10) must be narrow
    public const int DigitsMedium = 78; // bold white digits for stock and damage; text pictures "num_m_02_0" to "_9"
    public const int SurveyBullet = 79; // bullet before a survey result row
    public const int LevelUpWord = 87; // "LEVEL UP" word that rises and fades
    public const int BackdropTile = 94; // seamless tile behind full-screen lists
    public const int DigitsSmall = 99; // small digits for levels and maxima; needs / x +
    public const int CommandIcons = 107;
    public const int DigitsDebug = 110; // only in developer overlays: same file as 99
    public const int DigitsMediumRed = 111; // 78 in red: stock 0 or too small
    public const int DigitsStandardRed = 112; // 26 in red: cannot pay, value low, damage by monsters
    public const int ResidentBadges = 114; // 0 lives in a house, 1 keeps an ally monster, 2 shop owner, 3 owner of a survey house
    public const int SparkleOnce = 125;
    public const int MissionMeter = 130; // layer 0 frame, 1 bar (cut from the right), 2 groove under the bar
    public const int MissionBar = 131; // bar of the running daily mission
    public const int DateSign = 132; // small sign after the date in the mission bar
    public const int DigitsDate = 133; // date digits in the mission bar, needs /
    public const int RemoveSmall = 134; // tiny round button with an x: close a tutorial step or mission, take an item back out
    public const int PadlockSmall = 136; // small padlock on a locked material
    public const int ShortLabel = 138; // word "short" inside the unlock bubble, hangs bottom centre
    public const int TutorialHand = 139; // pointing hand beside a main menu button
    public const int MaxBlink = 146; // "MAX", shown half of the time
    public const int MenuButton = 147; // main menu button, white label in the middle
    public const int ButtonStandard = 150; // standard dialog and window button, black label in the middle
    public const int TownFlag = 151; // little town flag before a name
    public const int PortraitBox = 152; // box for a standing resident, feet at 31,40
    public const int LevelSign = 153; // "Lv" before a small number
    public const int NewJobMark = 154; // large NEW mark drawn at 25 % from image 147 (four times the shown ~24x12)
    public const int TitlePlate = 155; // plate for a centred white title
    public const int TextPanel = 156; // dark panel for white text
    public const int RoadStrip = 157; // road or meadow on which a party walks, feet at y 52 to 61
    public const int BalloonMini = 158; // small balloon, tail tip on the drawing point, text centred 15 above it
    public const int TickCross = 159; // 0 green tick (met, chosen), 1 red cross (not met, away, cancel)
    public const int MeetingGround = 160; // meadow or room behind candidates, feet near the bottom
    public const int JobRow = 161; // row box: 0 normal, 1 chosen; also town rows
    public const int ButtonSmall = 162; // small button, label in the middle
    public const int LifePlate = 163; // plate with two short lines above a figure, centred on the point
    public const int FarewellStrip = 164; // quiet scene for a resident's farewell, text in its lower third
    public const int MaterialIcons = 166;
    public const int MissionRow = 167; // row of a daily mission
    public const int MissionButton = 168; // "take it on" button in a mission row
    public const int MaxMark = 170; // "MAX" drawn at 25 %
    public const int ExploringSign = 171; // 0 exploring, 1 suspended
    public const int StageWide = 173; // place before the town hall, a crowd or one resident stands on it (feet at y 63)
    public const int CountBalloon = 175; // balloon that holds the count of a held material, centred on the point
    public const int MessageBand = 177; // band for messages: picture spot at x 30 to 70, text from x 74
    public const int EquipmentFrame = 178; // frame round five equipment rows
    public const int ParameterFrame = 179; // frame round the parameter table
    public const int SkillSlot = 180; // row of a skill slot, icon spot centred at 18,15
    public const int SkillRow = 181; // row of the skill list, icon spot centred at 14,16
    public const int PictureFrame = 182; // grassy picture frame behind a facility or an egg
    public const int PanelWide = 184; // large choice panel: figure at the left (feet 30,43), caption centre 102,28; repeated every 58
    public const int ShopTab = 185; // 0 current tab, 1 other
    public const int GoodsBox = 186; // goods cell: picture 52x48 at 1,1, price strip at y 50
    public const int GoodsHeading = 187; // heading across four goods cells, caption centre 112,25
    public const int GoodsExplain = 188; // strip over the top of the screen with the chosen good's explanation
    public const int ListArrows = 189; // layer 0 left, layer 1 right, moving outwards
    public const int LevelBox = 190; // 0 normal, 1 highlighted, small level right-aligned in it
    public const int PeacePanel = 191; // peace rate: title centre 48,13, window 93x29 at 3,29
    public const int ButtonTall = 192; // tall button for up to three lines
    public const int Curtain = 193; // calm dark backdrop behind menus, stretched to at least 480x480, drawn from the bottom centre
    public const int RankStar = 195; // star with room for a number centred at 11,10
    public const int BonusButtons = 214; // one frame per bonus kind; only 3 (web page) can appear
    public const int PlusButton = 215; // "+" button beside coins, stamina and research points
    public const int JobLotteryButton = 216; // opens the job lottery, label at the top
    public const int StarMini = 217; // one star of a job's rank, set 8 apart
    public const int RankLetters = 218;
    public const int LotteryButton = 219; // draw button: label in the top 30, price at y 32
    public const int PrizeFrame = 220; // frame round the prizes that a lottery offers
    public const int PriceBox = 221; // price or tickets held, number right-aligned at 31,12
    public const int LotteryRow = 222; // row of a lottery kind
    public const int BurstBalloon = 223; // jagged balloon, text centre 32,19
    public const int MetalCoins = 224; // 0 copper, 1 silver, 2 gold; also text pictures
    public const int UseLabel = 225; // word "use" inside the unlock bubble, hangs bottom centre
    public const int FullMark = 226; // "full" over a research gauge, centred
    public const int ResearchMeter = 228; // layer 0 frame, 1 bar, 2 ground
    public const int ResearchRow = 229; // 0 normal, 1 running; icon field 46 wide at the left
    public const int ResearchButton = 230; // 0 grey, 1 active
    public const int DigitsSmallGold = 231; // 99 in gold: level at its cap, points put in
    public const int TownNumberIcon = 232; // only frame 10 is drawn: town sign with a number at its middle
    public const int FinishNowIcon = 233; // clock with a coin, centred
    public const int ButtonBottom = 234; // wide button at the foot of full-screen windows
    public const int PartyStool = 235; // stool on which a party member sits, 24 apart, bottom centre, seat 7 above its foot
    public const int ChestMini = 236; // chest before the chest count in the cave window
    public const int DigitsCritical = 237; // big digits for critical damage
    public const int ResearchFoundCard = 239; // card: icon centre 26,43, white title at y 5; spins in
    public const int ItemUsePanel = 240; // text field 180x48 at 6,6; two button boxes 90x49 at 4,69 and 100,69
    public const int FriendCell = 241; // frame of a friend card, figure's feet at 19,31
    public const int ButtonRefresh = 242; // long button strip
    public const int LowerStrip = 243; // edge drawn at y 410, below the window on tall views; may be transparent
    public const int LookPlate = 244; // pulsing "look" plate on 242
    public const int TreasureTitle = 245; // title plate of the chest screen
    public const int ChoiceBox = 246; // choice box of friend and recruiting menus, caption centre 98,28, figure at 30,43
    public const int CoinLarge = 248; // large glint
    public const int ValuableRow = 249; // 0 owned, 1 on sale; picture field 40x40 at 3,3
    public const int ValuableTab = 250; // 0 current, 1 other
    public const int Showcase = 251; // glass front over a valuable on sale, half transparent
    public const int FriendCall = 252; // "call a friend" button over a friend's bed, bottom centre
    public const int FriendMark = 253; // mark over a friend's character, also at 50 %
    public const int RegisteredMark = 254; // mark beside "registered" on a friend profile
    public const int FriendWindow = 255; // window plate: title row at y 8, buttons at y 127
    public const int RequestTag = 256; // tag with white text ending at x 50; code draws frame 1
    public const int ButtonSquare = 257; // square sub-menu button at the screen's foot
    public const int NumberDiscMini = 258; // tiny disc behind a number
    public const int Coffin = 259; // closed coffin with flowers, top centre
    public const int NoResidentsHeadline = 260; // headline of a dialog
    public const int TradeIcon = 261; // ticket on the button that leads to the draws
    public const int FirstDefeatPopup = 262; // popup at the left edge: picture window 60x62 at 3,9, two text lines below
    public const int SmithStage = 263; // forge table for a piece of equipment (icon at 104,70)
    public const int SmithHeader = 264; // forge header with room for two lines
    public const int UnlockButton = 265; // long button "unlock"
    public const int ItemCell = 266; // cell of the item box and of shop rows
    public const int TrophyHeadline = 267; // head of the trophy list
    public const int TrophyPlate = 268; // 0 open, 1 completed, 2 reward taken; icon hangs at 55,21
    public const int GoodsInWorld = 269; // goods lying in the world: its cell is replaced by a 16x16 icon, only the offset counts
    public const int CampaignCard = 270; // 0 monster, 1 reward, 2 reward taken
    public const int SyncButton = 271; // refresh button
    public const int JobShopRow = 272; // 0 selected, 1 other; figure field 56x32 at 1,1
    public const int JobShopTab = 273; // 0 current, 1 other
    public const int MissionDoneBar = 274; // 131 as "reached"
    public const int TimerPlate = 275; // plate with a clock for one short white line, centred
    public const int RewardBox = 276; // reward box of the rank-up scene
    public const int AwakeningBox = 277; // 0 normal, 1 while a job right is held
    public const int DigitsMediumGreen = 279; // 78 in green: recovery
    public const int ExchangeButton = 280; // coin exchange: coin above y 50, caption y 86, price y 106
    public const int MasterHall = 281; // hall of the masters, figures' feet at y 105 to 111; also a closed room
    public const int SaveMark = 282; // "saving" mark at the view's centre
    public const int MonsterSlots = 283; // 0 base slot, 1 material slot ~27x42
    public const int EndlessBackdrop = 284; // cave behind the party of an endless dungeon
    public const int BossBackdrop = 285; // room behind a special boss
    public const int PushButton = 286; // challenge and slot button, centred on x 120
    public const int DungeonWindow = 287; // dark window of special dungeons
    public const int SlotHouse = 288; // inside of the lottery house, figures' feet near y 113
    public const int SlotFrame = 289; // reel frame: text window 190x26 at y 8
    public const int BossBanner = 290; // banner behind a boss's taunt, text 186x40
    public const int CoupleButton = 291; // button inside a couple row
    public const int FavouriteButton = 292; // 0 off, 1 favourite
    public const int DigitsSmallRed = 293; // 99 in red: stock below need
    public const int ArtTurned = 297; // 269 for an art piece on a shelf that faces sideways: only the offset counts
    public const int DigitsTown = 299; // digits on the town sign
    public const int FriendshipMeter = 300; // heart filled from below: layer 0 empty, 1 to 3 three fill colours, same size
    public const int MarriedMark = 301; // rings, frame = number of children born (0 to 2)
    public const int Baby = 302; // baby in a blanket, also at 200 %, centred
    public const int JobChoiceButton = 303; // choice of a child's job
    public const int ChildMark = 304; // mark of a second-generation resident
    public const int CollectionIcons = 305;

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int Separator = 23; // a "/" in the part 7x11 at 0,10
        public const int NextTriangle = 42; // small triangle in the part 12x6 at 0,6
        public const int PointsPlate = 114; // plate for "points of today"
        public const int ButtonPlain = 144; // plain button of the arena result
        public const int NewJobPicture = 147; // large NEW mark that animation 154 cuts, shown at 25 %
        public const int TitleFrame = 152; // title frame of the arena result
        public const int ThanksPanel = 157; // ground of the thanks counter
        public const int LimitWord = 169; // "level limit reached", drawn 32x16
        public const int IconsAccessory = 171; // sheet of 16x16 icons: column iconU, row iconV of the equipment row
        public const int IconsBody = 172; // as 171 for body armour
        public const int IconsHead = 173; // as 171 for head gear
        public const int IconsItem = 174; // as 171 for items (all but category 4)
        public const int IconsShield = 175; // as 171 for shields
        public const int IconsSkill = 176; // as 171 for skills
        public const int IconsWeapon = 177; // as 171 for all weapons and tools
        public const int LevelUpPicture = 178; // "LEVEL UP" lettering of the growth screens
        public const int Countryside = 180;
        public const int IconsTrophy = 196; // sheet of 25x25 icons; cell 0,0 is the locked trophy
        public const int IconsResearch = 236; // sheet of 46x44 icons
        public const int RewardPanel = 254; // panel of the ranking reward
        public const int IconsValuable = 255; // sheet of 40x40 icons
        public const int IconsAttribute = 266; // 14x14 cells, column = terrain type 0 to 13: row 0 icon, row 1 tile
        public const int FoundingSquare = 278; // plaza where the founding scene plays, king's feet near the middle
        public const int WindowPattern = 283; // seamless pattern that scrolls behind some windows
        public const int IconsMapchip = 291; // sheet of 16x16 icons for map chips and furniture
    }
}

public static class ResCom2
{
    public const int WindowBase = 16; // menu window with title bar (white title centred at 25,8, 184 wide); also used for 240x240
    public const int WindowTalk = 19;
    public const int WindowDialog = 20; // dialog window, title bar as 16
    public const int DialogPanel = 31; // dialog panel without title
    public const int GuideIdleRight = 38; // guide character standing, looking to the front right, talking a little
    public const int GuideIdleLeft = 39; // 38 mirrored
    public const int GuideJump = 41; // jumps for joy; frame 0 stands still, frame 5 is in the air; also at 200 %
    public const int GuideCheerRight = 43; // cheers, looking right
    public const int GuideCheerLeft = 44; // 43 mirrored
    public const int GuideSad = 91; // head down
    public const int ManualPicture = 101; // picture of the last manual page, heading strip over its top
    public const int HouseCell = 106; // cell of the house choice, name in white at y 61
    public const int Defeat = 107; // a town hall falls; plays once and keeps its last frame, which also stands for a lost battle
    public const int Victory = 108; // victory picture, centred in a band 240x196
    public const int FriendRequestCard = 109; // card with an opponent at double size at the left (feet 46,71)
    public const int TalkPortrait = 140; // cell size of still talk portraits; its picture is replaced
    public const int ExpectationFooter = 143; // footer strip with room for a face at the left
    public const int ExpectationCard = 144; // card: monster 38x66 at 3,3, rank star at 65,6
    public const int FarmFooter = 145; // footer strip of the monster farm
    public const int FarmCard = 146; // card: monster window 62x50 at 3,2, two text lines below
    public const int EggSlot = 147; // 0 empty, 1 filled
    public const int WindowFull = 149; // full-screen window, title at y 57; must look right when cut at any height from 320

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int GuideAssistant = 28; // the assistant of the whole game on the guide sheet
        public const int GuideTownsman = 34; // a townsman on the guide sheet
        public const int GuideCourtier = 37; // a courtier on the guide sheet
        public const int GuideTownswoman = 38; // a townswoman on the guide sheet
        public const int ArenaPanel = 110; // panel with three button fields at its foot and a stage at the right
        public const int EventCharacters = 140;
        public const int IconsRealmItem = 184; // sheet of 32x32 icons for items of category 4
    }
}

public static class ResGame
{
    public const int ShortcutMap = 2; // old map shortcuts (frame 1 is 132 wide), drawn at half size; no caller known
    public const int AssistPopup = 4; // comment bar of the old character popups, two lines
    public const int ShortcutBar = 20; // as 2, fourth kind
    public const int ResearchPopup = 54; // old popup "new research", number at 71,3
    public const int EntranceArrows = 55; // arrows on a building's entrance side, layer = facing; only in the swap tool
    public const int DebugArrows = 58; // developer overlay: four directions
    public const int LinkBall = 59; // ball of the dotted line between linked buildings
    public const int RankGaugeFull = 65; // 84 as "full", drawn at 50 % over it
    public const int TutorialBarNew = 66; // tutorial bar before the first tap: text from 33,3, guide at 12,45
    public const int RecoveryWord = 78; // word beside a gauge; its width is read
    public const int ParameterIcons = 79;
    public const int ExpWord = 80; // word "EXP"
    public const int PlaceQuestion = 82;
    public const int SleepMark = 83; // "zzz" rising over a head; it lies on the ground that the sleeper lies on
    public const int RankGauge = 84;
    public const int Tent = 85; // tent of a camping resident: 0 night, 1 day (6 to 18); it stands on the sleeper's ground
    public const int AssistPanel = 86; // panel that slides up at the lower left: guide at 9,38, text 150x27 at 25,6
    public const int LevelUpBanner = 87;
    public const int ReturnNotice = 88; // "back in town" notice with room for a lying figure at 9,24
    public const int ExplorerPlate = 89; // plate beside an exploring resident, drawn 30 left of it
    public const int StaffButton = 90; // opens the staff setting of a facility
    public const int LevelPlate = 91; // plate for a wild monster's level, centred: 1 from level 100
    public const int BossMark = 92; // mark above a boss, top centre
    public const int VisitorMark = 93; // mark over every visitor, top centre 35 above the feet; its size is the touch size of 89 and 95
    public const int AddResident = 94; // button over a town hall: 0 room left, 1 full; bottom centre; also small in the rank-up scene
    public const int AdventurerPlate = 95; // plate beside an adventurer
    public const int SurveyTent = 96; // tent on its cell: 0 night, 1 day
    public const int InfoBar = 97;
    public const int InfoBarButtons = 98; // 0 remove (at most 30x16), 1 information (at most 32x23)
    public const int NoticeBar = 99; // light notice bar, dark text, room for the assistant at the right end
    public const int WarehouseBalloon = 100; // balloon over a new warehouse: room for icon, word and number
    public const int AreaLabel = 101; // label of an unexplored area, text centre 17 above the point
    public const int TrophyBanner = 102; // window 155x27 at 42,18, name line centred at 120,54, four guides at its foot
    public const int FastForward = 103;
    public const int AttackNotice = 104; // "attack!" notice that slides in from the left
    public const int AssistComment = 105; // comment bar of the assistant: text box 204x26 at 31,6
    public const int LotteryOpen = 106; // the main screen's lottery button, drawn at 25 %
    public const int StaminaMini = 107; // plate with the stamina icon, for a dispatch's cost
    public const int CollectStamina = 108; // bubble over a stamina pump or town hall, bottom centre
    public const int RankUpButton = 109; // rank-up and level-up button, bottom centre, also darkened
    public const int TimePlate = 110; // plate with a clock for "hh:mm:ss"
    public const int FinishNow = 111; // finish-now button (hourglass or arrow), top centre
    public const int CallShip = 112; // "call a ship" button over a port, bottom centre
    public const int ChooseTown = 113; // "which town?" button, bottom centre
    public const int UnlockButton = 114; // unlock button, bottom centre
    public const int RescueFlag = 115; // flag over a fallen resident
    public const int UnlockBubble = 116; // bubble with room for an item icon ending 25 above its foot and a word below
    public const int BuildSkip = 117; // finish constructions: 0 usable, 1 none held; bottom right
    public const int NoStaff = 118; // "needs staff" balloon, bottom centre
    public const int ResumeExploring = 119; // button over a waiting explorer, bottom centre
    public const int WornLock = 120; // big padlock over worn-out furniture
    public const int ResearchNotice = 121; // notice card: title 138x22 at 38,2, name strip at y 76
    public const int ConquestButton = 122; // crossed swords over caves and bosses, bottom centre
    public const int ConquestMember = 123; // mark over a resident on the way to a conquest, top centre
    public const int CaveWindow = 124; // frame of the cave window, border 3, inside transparent
    public const int CaveScenery = 125; // layer 0 cave, 1 endless dungeon; must join left to right (it scrolls)
    public const int BattleWords = 126;
    public const int TutorialBarRead = 127; // 66 after the first tap, room for an x at the right
    public const int FacilityMenu = 128;
    public const int ExplainPlate = 129; // small plate for one white line
    public const int ReadyButton = 130; // "ready" button: 0 over a chest, 1 over a baby bed and a grown child; bottom centre
    public const int SeasonPicture = 131;
    public const int RankingBalloon = 132; // balloon over the ranking board, text in black, centred
    public const int BuildCounter = 133; // panel with text at 4,4 and count at 64,4
    public const int AssignLodger = 134; // button over an empty bed, bottom centre
    public const int HintBalloon = 135; // "hint" balloon over a new facility, bottom centre
    public const int GuideBalloonFirst = 136; // balloon of the tutorial guide: text 158x36
    public const int GuideBalloonLater = 137; // one line of text, close mark in its upper right corner
    public const int TutorialSheep = 143; // tutorial guide, a sheep standing on the map
    public const int CampaignTarget = 151; // mark over a campaign's target monster, centred
    public const int CampaignCleared = 152; // "campaign cleared" button, bottom centre
    public const int ConquestChoices = 153; // 0 start now, 1 cancel: small icon left, white label from the middle
    public const int ChallengerStand = 154; // base of the arena challenger on the map, one cell
    public const int EggButton = 155; // 0 lay an egg, 1 growing, 2 ready to hatch; bottom centre
    public const int VisitorBed = 156; // button over an adventurer's bed, bottom centre
    public const int SpeedUpIcon = 159; // over residents while the speed-up item works, top centre
    public const int SkillBalloon = 160; // 0 own side, 1 enemy; skill name centred 11 below its top
    public const int FighterMarks = 161; // 0 skill active, 1 defence down; bottom centre
    public const int WarehouseFull = 162; // warning on a menu button at 50 %
    public const int ShortcutButtons = 163; // 0 open, 1 close, 2 town, 3 dispatch, 4 dungeon; layer 0 plain, 1 highlighted
    public const int RaidCounter = 164; // box at the left edge: monster left, number right-aligned at x 33
    public const int SurveyButton = 165; // 0 running (time on its upper half), 1 done; bottom centre
    public const int ExhibitButton = 167; // button over an exhibition shelf, bottom centre
    public const int EffectBoard = 168; // board over a facility that works on its surroundings, one text line 19 below the point
    public const int MarriageButton = 169; // button over the church furniture, bottom centre
    public const int MarriedHeart = 170; // heart on the bed of a married resident
    public const int MainLowerBorder = 171; // lower border of the main screen, as wide as the view, anchored bottom left

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int ThanksPicture = 15; // heart or letter, also at half size
        public const int ExpPicture = 80; // word "EXP"; let animation 80 cut it too
        public const int CostPlate = 110; // plate for a cost, number right-aligned at x 54
    }
}

public static class ResGame2
{
    public const int CellMarks = 0; // 0 outline, 5 valid spot, 7 first unit of a drag, 9 allowed, 10 refused; the others are free
    public const int ToolButtons = 13; // 0 confirm, 1 information, 2 cancel, 3 rotate, 4 move building, 6 survey
    public const int SoftLight = 24; // soft light or vignette stretched over the whole view; also added at 200 % in welcome scenes
    public const int StatusPanel = 70; // drawn at 50 %: frame and icons, code adds numbers and bars; two looks by town id
    public const int MainMenuButtons = 71;
    public const int TownAreaTiles = 72; // half transparent cell: 0 inside, 1 border
    public const int ReachTiles = 73; // explorer's reach: 0 target, 1 next to it, 2 beyond
    public const int LandBoard = 74; // board button over a plot: icon left, text centred in 76 from x 23
    public const int SubMenuButton = 81; // sub menu button, text centre 46,13
    public const int BossBarTop = 157; // dark bar across the top while the camera flies to a boss; stays on its last frame
    public const int BossBarBottom = 158; // the same at the lower edge

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int SeaStrip = 70; // sea behind the map: tiles left to right, tinted by the hour
        public const int TargetBox = 79; // box with two centred white lines over the cursor
    }
}

public static class ResEvent
{
    public const int CheeringPair = 0; // two cheering people seen from the waist up, 0 left, 1 right; feet 11 below the picture strip
    public const int StripHappy = 1; // festive picture strip
    public const int StripNormal = 2; // quiet picture strip, standard backdrop of windows; cut it from image 2
    public const int Confetti = 3; // piece of paper turning: 5 layers = 5 colours, every layer filled in every frame
    public const int ItemFrame = 4; // frame round an item, centred
    public const int GetWord = 6; // named, never drawn: placeholder
    public const int OpeningSpares = 9; // named, never drawn: placeholders (tape cutting, text box, backdrop)
    public const int BannerCongratulations = 12; // celebration banner; cut it from image 12
    public const int BannerEmblem = 13; // emblem over the banner, drawn at 50 %, centred
    public const int RankUpFrame = 14; // frame round the rank-up text, centred
    public const int FreedLand = 15; // landscape of a freed area, ground line 48 above the lower edge
    public const int WelcomeFront = 16; // welcome ground in front, hangs on the lower left corner
    public const int WelcomeBack = 17; // welcome ground behind; code fills the sky (29,132,165) above its rectangle
    public const int StripGet = 18; // picture strip behind "you got ..."
    public const int StripSpare = 19; // named, never drawn: same file as 2
    public const int ValuableBackdrop = 20; // stage on which a found valuable appears
    public const int StripTownHall = 21; // picture strip of a town hall's level-up, the king stands at the right
    public const int EndingSquare = 22; // castle square of the ending: king at 119,165, parade from y 90 to 230
    public const int RibbonBar = 23; // ribbon bar of weddings and dates, two names in it

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int StripNormalPicture = 2; // picture of animation 2, also drawn directly and in parts
        public const int BannerPicture = 12; // picture of animation 12, also drawn directly
        public const int RankingFront = 16; // stands and people of the ranking place, cut in parts
        public const int RankingBack = 17; // sky and town of the ranking place, cut in parts
    }
}

public static class ResChip
{
    public const int Ground = 0; // one still cell; its picture is replaced by the chip's
    public const int Water = 1; // moving water; runs in step for all cells
    public const int WaterEdges = 2;
    public const int GroundAnimations = 3;

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int PreviewGround = 9; // ground piece under the house preview; any plain ground
        public const int PlotOverlay = 36; // blinking cell of the land tool
        public const int ShallowDecoration = 40; // reed or stone on shallow water
    }
}

public static class ResNature
{
    public const int NatureAnimations = 0; // free ids for trees, rocks, plants; all layers are drawn; loops only with the animation flag
}

public static class ResBuilding
{
    public const int BuildingAnimations = 0;
    public const int TargetFlag = 2; // waving flag at dispatch and conquest targets, cut from picture 6 or 59
    public const int DateSpot = 7;

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int FlagDispatch = 6; // flag of a dispatch target
        public const int FlagConquest = 59; // flag of a boss conquest, same sheet
        public const int RankingBoard = 69; // ranking board (2 x 2 cells) with an empty field for a score; menus draw the whole picture
    }
}

public static class ResFurniture
{
    public const int FurnitureAnimations = 0;
}

public static class ResWall
{
    public const int WallAnimations = 0;
    public const int LandFence = 2; // fence of plots and of the town hall's grounds: layers 0 to 3 = side, 4 = end post
    public const int Doors = 4;
    public const int Barrier = 9; // town wall piece, frame = joined sides (1 upper right, 2 lower right, 4 lower left, 8 upper left)

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int TownHallFence = 25; // fence of the town hall's grounds, cut like animation 2
    }
}

public static class ResChara
{
    public const int Wait = 0; // stands with empty hands (pose type 0)
    public const int Walk = 4; // walks with empty hands (pose type 0)
    public const int ArmedWalk = 8; // walks with weapon and shield; every new person starts with animation 9 (pose type 0)
    public const int ArmedWait = 12; // stands at ease with weapon and shield; the portrait of all lists (pose type 0)
    public const int Strike = 16; // swings sword, axe, hammer or net; blow on frame 11 (pose type 0)
    public const int Carry = 20; // walks with a thing in both arms (pose type 1)
    public const int Sleep = 24;
    public const int Fallen = 28;
    public const int CharaSpares = 32;
    public const int Cheer = 36; // arms up for joy; also played once, its length is read (pose type 0 and 1)
    public const int Hand = 40; // reaches out with one hand: take, pay, teach (pose type 0)
    public const int Sit = 44; // sits on a stool (pose type 0 and 18)
    public const int Magic = 48; // casts or prays, hands together then up on frame 11; last frame can be held (pose type 0)
    public const int Bathe = 52; // head above a tub or steam (pose type 19)
    public const int ShootGun = 56; // fires on frame 11 (pose type 6)
    public const int Ride = 60; // default mount trotting, headless rider in the vehicle picture (pose type 7)
    public const int ShootBow = 68; // looses the arrow on frame 11 (pose type 5)
    public const int ThrustSpear = 72; // thrusts on frame 11 (pose type 4)
    public const int Cart = 76; // pulls an empty cart, headless puller in the vehicle picture (pose type 11)
    public const int CartLoaded = 80; // the same with a load between two parts of the cart (pose type 12)
    public const int Torch = 92; // swings a torch; blow on frame 11 (pose type 0)
    public const int Dig = 96; // digs with a long tool; blow on frame 11 (pose type 4)
    public const int Limp = 104; // wounded, walks on a crutch (pose type 9)
    public const int Rescue = 108; // carries a fallen one, whose head shows in the arms (pose type 8)
    public const int RideLoaded = 112; // rides with a load behind (pose type 22)
    public const int Climb = 116; // climbs a ladder, seen from behind (pose type 0)
    public const int Lookout = 124;
    public const int LookoutB = 128; // second look (pose type 10)
    public const int LookoutC = 132; // third look (pose type 10)
    public const int LookoutD = 136; // fourth look (pose type 10)
    public const int LookoutAsleep = 140; // asleep at the post (pose type 10)
    public const int Captive = 144; // bound captive, waits to be freed (pose type 13)
    public const int CarryGoods = 152; // as 20 with a goods icon; no caller found: same file as 20 (pose type 14)
    public const int Celebrate = 156; // thanks and celebrates; shown at 200 and 300 %, its length is read (pose type 0)
    public const int AwaitThrow = 160; // looks up, hands ready for a thrown thing (pose type 0)
    public const int Receive = 164; // shaken by what it just absorbed (pose type 0)
    public const int CarryAnimal = 172; // carries an animal (a monster picture's standing cell) (pose type 15)
    public const int Barrow = 176; // pushes an empty wheelbarrow (pose type 16)
    public const int BarrowLoaded = 180; // the same with a load (pose type 17)
    public const int BusyHands = 184;
    public const int Hurt = 188; // flinches, plays once (pose type 0)
    public const int LimpRest = 192; // wounded, rests on the crutch (pose type 9)
    public const int Run = 196; // runs with weapon and shield (pose type 0)
    public const int Talk = 200; // chats, holding a note (pose type 23)
    public const int CookPan = 204; // cooks with a pan, one of three by chance (pose type 21)
    public const int CookPot = 208; // stirs a pot (pose type 21)
    public const int CookKnife = 212; // cuts with a knife (pose type 21)
    public const int LevelGround = 224; // levels the ground with a tool; blow on frame 11 (pose type 20)
    public const int FishCast = 244; // casts the rod, plays once (pose type 0)
    public const int FishWait = 248; // waits with the rod out (pose type 0)
    public const int FishBite = 252; // float dips, shown for 10 frames (pose type 0)
    public const int FishPull = 256; // pulls the catch out; its length m is read (craft time x 20 must be m + 10 or more) (pose type 0)
    public const int Dance = 260; // dances for joy (pose type 0)

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int CharaBlank = 0;
    }
}

public static class ResBody
{
    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int BodyFirstFrame = 1; // shown for one frame when a captive is created: give it any plain body, no job uses it
    }
}

public static class ResShadow
{
    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int PersonShadow = 0; // shadow under every person
    }
}

public static class ResGadget
{
    public const int WornOutMark = 0; // mark over a shelf whose exhibit is worn out; shows its own picture

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int Crutch = 3; // crutch and bandage of the wounded
        public const int LookoutGear = 4; // spyglass or telescope
        public const int TalkSign = 5; // little note or speech sign
    }
}

public static class ResBodyEx
{
    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int BodyWounded = 0; // whole headless body in bandages
        public const int BodyCaptive = 1; // headless body of a captive and the front part of his bonds
        public const int BodyBathing = 4; // shoulders in a tub or in steam
    }
}

public static class ResEye
{
    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int EyesWeary = 6; // clear placeholder: the weary look of wounded and captives is a cell of the face sheet
    }
}

public static class ResMouth
{
    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int MouthSpare = 0; // nobody has a mouth picture of its own: one empty picture
    }
}

public static class ResVehicle
{
    public const int Ship = 20; // ship at a port, 8,4 cells beside it, sways
    public const int Airship = 21; // airship at an air depot, bobs

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int MountDefault = 0; // default mount with a headless rider on it
        public const int Cart = 18; // cart with the headless person who pulls it, and the cart's front part for the loaded one
        public const int Wheelbarrow = 19; // wheelbarrow with the headless person who pushes it, and its front part
    }
}

public static class ResMonster
{
    public const int MonsterWalk = 0;
    public const int MonsterWalkXl = 4; // the same for size XL, 140 high
    public const int MonsterWater = 8; // size S to L in water: shadow picture 4, the lowest 14 rows hidden
    public const int MonsterWaterXl = 12; // size XL in water: shadow picture 5, the lowest 24 rows hidden
    public const int MonsterAttack = 16; // attack with the blow on frame 11
    public const int MonsterAttackXl = 20; // the same for size XL
}

public static class ResNum
{
    public const int DigitsPanelTiny = 0; // tiny maxima of the status panel, drawn at 25 %; needs /
    public const int DigitsPanel = 2;
    public const int DigitsPanelRed = 3; // 2 in red: price too high, drawn at 25 %
    public const int DigitsGather = 4; // green digits that jump out of a gathered cell
}

public static class ResGauge
{
    public const int GaugeOverHead = 0; // layer 0 empty, layer 1 filled bar; both cells are replaced by the named picture's halves
    public const int StaminaGauge = 1;
    public const int FighterBars = 2; // bars under fighters: frame 1 hit points, 3 attack gauge, 4 magic points; layer 1 is the fill

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int BarRecovery = 5; // upper half empty bar, lower half full bar, clear margin of at most 29 left and right
        public const int BarExperience = 6; // as 5: experience
        public const int BarStamina = 7; // as 5: stamina, named only
        public const int BarGain = 9; // as 5: egg experience, arena points gained (grows from the middle)
        public const int BarEgg = 10; // as 5: an egg's parameter
        public const int BarPotential = 11; // as 5: awakening
        public const int BarLoss = 12; // as 9 in the colour of loss, same size
        public const int BarEquipment = 13; // as 5: equipment experience
        public const int BarBattle = 14; // as 5: battle, named only
    }
}

public static class ResMaterial
{
    public const int Box = 0; // chests and eggs: 0 closed or whole, 1 open or hatched; its picture is replaced
    public const int Piles = 1;
    public const int BoxIcon = 2; // chest icon in notice bars; its picture is replaced
    public const int ChestLarge = 3; // big chest: 1 closed, 2 open; also at 200 %; shows its own picture

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int CarriedFallback = 0; // carried when nothing else fits: plain bundle
        public const int Parcel = 32; // any goods in the arms
    }
}

public static class ResEffect
{
    public const int EffectShared = 0; // the one frame grid of all effects but 17, 19, 24 and 35; its picture is replaced by the effect's
    public const int Missiles = 1; // free ids for skill rows: what flies (seb) and hits (impactSeb)
    public const int DizzyStars = 17; // stars round a stunned head, cut from picture 17
    public const int Sweat = 19; // sweat drops 23 above the feet, cut from picture 19
    public const int TorchFlame = 24; // flame of torches on the map, cut from picture 24
    public const int Arrow = 27; // arrow flying right, turned by code; picture 27
    public const int GetCoin = 35; // coin gained, cut from picture 35
    public const int LevelUpLight = 36; // light round a figure that gains a level; code reads the frame count
    public const int StaminaDrop = 37; // 0 small icon above a number, 1 larger for dialogs; also at 50 %
    public const int LightRays = 38; // star rays turned both ways about their centre, 25 to 250 %, added
    public const int RankStar = 39; // star of town experience flying to the town hall for 42 frames
    public const int LightBeam = 40; // beam of light, bottom centre or horizontally centred, added
    public const int Feather = 41; // feather turning, three kinds as layers
    public const int TerrainAura = 42; // aura under a fighter with terrain bonus
    public const int FacilityPulse = 43; // pulse over a facility that works on its surroundings
    public const int LampLight = 44; // pool of light that lamps throw at night, tinted and added

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int HitCritical = 1; // critical hit
        public const int Hit = 2; // hit
        public const int Glint = 5; // short glint when something is taken from a chest
        public const int Smoke = 6; // smoke when somebody appears, leaves or teleports
        public const int HammerHit = 7; // dust of a hammer blow
        public const int Hearts = 12; // hearts rising
        public const int Puff = 13; // puff when an animal, monster or chest appears or vanishes
        public const int Exclamation = 14; // exclamation mark at the start of a fight
        public const int TwinkleBurst = 15; // firework of sparks, also in menus
        public const int Firework = 16; // firework for a beaten boss
        public const int DizzyPicture = 17; // picture of animation 17
        public const int HitBuilding = 18; // blow on a building or mine
        public const int SweatPicture = 19; // picture of animation 19
        public const int Dig = 23; // earth flying from bare ground
        public const int FlamePicture = 24; // picture of animation 24
        public const int GrassCut = 25; // cut grass flying
        public const int Explosion = 26; // explosion; several start at random frames when a building falls
        public const int ArrowPicture = 27; // picture of animation 27
        public const int Sparkle = 32; // sparkle: something made, caught, refilled
        public const int LevelUpSparks = 33; // only in the expedition battle
        public const int CoinPicture = 35; // picture of animation 35
        public const int WaterSplash = 39; // splash when gathering from water (not the picture of animation 39)
        public const int DemolitionDust = 40; // dust of a demolished cell (not the picture of animation 40)
        public const int MonsterAura = 45; // aura of a strong monster, loops
    }
}

public static class ResFukidashi
{
    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int BalloonSpare = 0; // nothing is drawn from this set; it must load
    }
}

public static class ResGacha
{
    public const int Sea = 0; // 0 sea from the horizon down, 1 waves in front, 2 pier, 3 sky down to the horizon
    public const int Scenery = 1; // 0 left cliff, 1 right cliff, 2 and 3 clouds, bottom anchor
    public const int TradeShip = 2; // ship that sails in, bottom centre
    public const int Capsules = 3; // five colours (ranks D C B A S), each closed and open; picture 7 or 8 on the same sheet
    public const int ResultWindow = 4; // title at y 12, ten rows of 16 from y 26, text field 153x24 at 5,189

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int CapsuleBox = 7; // capsules as boxes
        public const int CapsuleCurtain = 8; // capsules as curtains, for jobs
    }
}

public static class ResBattle
{
    public const int Battlefield = 0; // one cell; its picture is replaced by the terrain's
    public const int PrizeBar = 1; // ten slots, their middles from x 16 every 23
    public const int TeamBars = 2; // 0 enemy's bar, upper left; 1 own bar, its lower right corner on the point (offset -w,-h)
    public const int CommandButton = 3; // command button
    public const int CommandStrip = 4;
    public const int BonusFigure = 6; // hero of the bonus chance

    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int MemberFrame = 14; // cell frame of the experience screen
        public const int BattlefieldArena = 99; // arena
        public const int BattlefieldSecret = 100; // surprise dungeon
    }
}

public static class ResExpedition
{
    public const int Lane = 0; // road strip, bottom anchor (screen that nothing opens)
    public const int LaneTower = 1; // single building behind the lane
    public const int LanePlants = 2; // repeated strips of bushes, fences, trees, two looks each
    public const int ExpeditionJob = 6; // 0 ready, 1 not
    public const int LaneBalloon = 7; // moving extra
}

public static class ResAirship
{
    /// <summary>Pictures that are drawn without an animation.</summary>
    public static class Images
    {
        public const int AirshipPicture = 0; // screen that nothing opens
        public const int AirshipSea = 1; // sea strip of that screen
    }
}

public static class ResFriend
{
    public const int Ribbon = 0; // only on a dormant card
    public const int Students = 1; // only on a dormant card, frames 1 and 2
    public const int Ornament = 2; // only on a dormant name screen
    public const int ExclamationMark = 3; // on report and confirm windows
    public const int LightBurst = 4; // burst round the assistant
    public const int BackdropPanel = 5; // panel behind the assistant
    public const int FriendSpares = 6; // variants for reserved modes, 17 digits: placeholders
    public const int GuideJumps = 7; // assistant jumping for joy, frame 0 stands still
    public const int GuideTalksRight = 8; // assistant talking, at the right
    public const int GuideTalksLeft = 11; // second assistant talking, at the left
}

public static class Sounds
{
    public const int Main = 0;
    public const int Title = 1;
    public const int Battle = 2;
    public const int Melancholic = 3;
    public const int JingleFanfareUshiro = 4;
    public const int JingleSad = 5;
    public const int JingleHappy = 6;
    public const int JingleFanfareMae = 7;
    public const int SeBoss = 8;
    public const int SeBirdOh = 9;
    public const int SeLvup = 10;
    public const int SeKiran2 = 11;
    public const int SeCapstoneBHp = 12;
    public const int SeKiran1 = 13;
    public const int SeTekkyo = 14;
    public const int SeDecide = 15;
    public const int SeHeal = 16;
    public const int Se1DoSp = 17;
    public const int SeMiss = 18;
    public const int SeSecchi = 19;
    public const int SeBu = 20;
    public const int SeWave = 21;
    public const int SeClickHigh = 22;
    public const int SeClickLow = 23;
    public const int SeBtlArrow = 24;
    public const int SeBtlSlash = 25;
    public const int SeBtlAttackEnemy = 26;
    public const int SeBtlCritical = 27;
    public const int SeBtlMagic = 28;
    public const int SeBtlRunaway = 29;
    public const int SeBtlGuard = 30;
    public const int SeOpen = 31;
    public const int SeBuilt = 32;
    public const int SeGift = 33;
    public const int SeNews = 34;
    public const int SeHammer = 35;
}
