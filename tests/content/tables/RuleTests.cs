/*
 * Tries the rules of the table checker one at a time on tables just big enough to break them. Each
 * case is checked twice: as it stands, when the expected fault must be among those found, and with
 * the mended tables put in, when that fault must be gone. The second pass shows that the rule
 * reacts to the very cell in question and doesn't simply complain about small sets. All cases run
 * through the one method at the end, so a new rule needs only new lines of data.
 */
namespace tests.tables;

/// <summary>Each case is a small set of tables with one fault, and the change that mends it.</summary>
public class RuleTests
{
    [Theory]
    [InlineData("references", "Area.txt:2: boss: names row 5 of Monster, which doesn't exist.",
        "Area: id=0 boss=5", "Monster: id=5 name=Sofa")]
    [InlineData("references", "Area.txt:2: boss: names row 5 of Monster, which is spare.",
        "Area: id=0 boss=5\nMonster: id=5 name=-", "Monster: id=5 name=Sofa")]
    [InlineData("references", "ItemGroup.txt:2: items: names row 7 of Item, which doesn't exist.",
        "ItemGroup: id=0 items=[[],[[7,2]]]", "Item: id=7")]
    [InlineData("shapes", "Item.txt:2: prices: needs 2 entries, not 1.", "Item: id=0 prices=[4]", "Item: id=0 prices=[4,5]")]
    [InlineData("shapes", "Item.txt: Row 1 is missing between others.", "Item: id=0; id=2", "Item: id=0; id=1; id=2")]
    [InlineData("shapes", "Facility.txt:2: maxCosts: needs as many entries as the lowest costs.",
        "Facility: id=0 minCosts=[1,2] maxCosts=[3]", "Facility: id=0 minCosts=[1,2] maxCosts=[3,3]")]
    [InlineData("values", "Monster.txt:2: dropDataType: 5 is nothing that the code knows. It knows: 0 NONE, 1 MATERIAL, 2 TREASURE.",
        "Monster: id=0 name=Sofa dropDataType=5", "Monster: id=0 name=Sofa dropDataType=2")]
    [InlineData("values", "Item.txt:2: prices: -4 is below zero.", "Item: id=0 name=Bun prices=[-4,5]", "Item: id=0 name=Bun prices=[4,5]")]
    [InlineData("costs", "Facility.txt:2: minCosts: is known from the start and costs 25 of point type 2; a new town has 20.",
        "MapChip: id=0 flag=8388608\nFacility: id=0 minCosts=[0,0,25] maxCosts=[0,0,25]", "Facility: id=0 minCosts=[0,0,20] maxCosts=[0,0,25]")]
    [InlineData("costs", "Facility.txt:2: maxCosts: costs 1009 of point type 1 at rank 1, whose stores hold 25.",
        "Rank: id=1 maxWarehouseNums=[0,0]\nFacility: id=0 minCosts=[0,1009] maxCosts=[0,1009]",
        "Rank: id=1 maxWarehouseNums=[0,2]\nWarehouse: id=0 materialType=1 capacity=492\nMapChip: id=1 type=19\n"
        + "Facility: id=0 minCosts=[0,1009] maxCosts=[0,1009]; id=1 dataId=0\nEvent: id=0 termScript=[[15,1,1]] execScript=[[35,1,2,1]]")]
    [InlineData("costs", "Facility.txt:2: maxCosts: costs 50 of point type 1 at rank 1, whose stores hold 35.",
        "Rank: id=1 maxWarehouseNums=[0,2]\nWarehouse: id=0 materialType=1 capacity=10\nMapChip: id=1 type=19\n"
        + "Facility: id=0 minCosts=[0,50] maxCosts=[0,50]; id=1 dataId=0 initNum=1\nEvent: id=0 termScript=[[15,2,1]] execScript=[[35,1,2,1]]",
        "Facility: id=0 minCosts=[0,35] maxCosts=[0,35]; id=1 dataId=0 initNum=1")]
    [InlineData("map", "MapChip.txt:2: relatedDataId: A chip's facility has the chip's own number.",
        "MapChip: id=0 relatedDataType=1 relatedDataId=3\nFacility: id=3", "MapChip: id=0 relatedDataType=1 relatedDataId=0\nFacility: id=0")]
    [InlineData("map", "MapChip.txt: There is no land plot whose facility has the flag 0x200.",
        "MapChip: id=0 type=11 category=1 relatedDataType=1 relatedDataId=0\nFacility: id=0", "Facility: id=0 flag=512")]
    [InlineData("map", "Facility.txt:2: recoveryRates: The monster that lives here never gets well after a fight.",
        "MapChip: id=0 relatedDataType=1 relatedDataId=0\nFacility: id=0 flag=65536", "Facility: id=0 flag=65536 recoveryRates=[100,0,0]")]
    [InlineData("map", "Facility.txt:2: flag: Who comes here would learn something, but without 0x4 nobody comes.",
        "MapChip: id=0 relatedDataType=1 relatedDataId=0\nFacility: id=0 bonusParameters=[[1,3]]", "Facility: id=0 bonusParameters=[[1,3]] flag=4")]
    [InlineData("map", "Facility.txt:2: useCountLimitUnlockItemId: After 12 days it rests for good.",
        "MapChip: id=0 category=99 relatedDataType=1 relatedDataId=0\nFacility: id=0 type=99 useCountLimitUnlockItemId=-1",
        "Facility: id=0 type=99 useCountLimitUnlockItemId=4")]
    [InlineData("people", "JobGroup.txt: Group 1 has no job of rank 6. Children may join it, so it needs one of each rank from 2 to 6.",
        "JobGroup: id=1\nJob: id=0 group=1 jobRank=2", "JobGroup: id=1 flag=16")]
    [InlineData("people", "Name.txt: The longest name has 16 letters; 14 fit.",
        "Name: id=0 name=Ada flag=4; id=1 name=Thimbleworth flag=8", "Name: id=0 name=Ada flag=4; id=1 name=Thimble flag=8")]
    [InlineData("monsters", "Area.txt:2: level: No monster lives on land of type 2 at level 9.",
        "Area: id=0 terrain=2 level=9",
        "Monster: id=0 terrain=2 areaLevelMax=9 parameters=[[1,1,1,1],[1,1,1,1],[1,1,1,1],[1,1,1,1],[1,1,1,1],[1,1,1,1],[1,1,1,1]]")]
    [InlineData("chests", "Treasure.txt:2: equipRate1: One of the contents must be certain (100 %).",
        "Treasure: id=0 itemId1=3 itemRate1=99", "Treasure: id=0 itemId1=3 itemRate1=100")]
    [InlineData("chests", "Terrain.txt:2: dropGroupId: Group 4 has no chest for level 61.",
        "Terrain: id=0 dropGroupId=4\nTreasure: id=0 group=4 maxLevel=60", "Treasure: id=0 group=4 maxLevel=500")]
    [InlineData("items", "Item.txt:2: copperCoinExchangeRateNum: Nobody eats it, so it only fills the stores unless the Buyer takes it.",
        "Item: id=0 category=5 copperCoinExchangeRateNum=-1", "Item: id=0 category=5 copperCoinExchangeRateNum=1")]
    [InlineData("items", "MaterialShop.txt:2: saleItemId: Nothing ever needs Yarn.",
        "Item: id=4 name=Yarn type=6\nMaterialShop: id=0 saleItemId=4", "Monster: id=0 skillAdditionItemId=4")]
    [InlineData("lotteries", "GachaItem.txt: No pool runs on day 1 of month 3.",
        "GachaItem: id=0 startMonth=4 startDate=1 finishMonth=2 finishDate=29 rankRates=[0,0,0,0] groupSRankExtraRate=n/a",
        "GachaItem: id=0 startMonth=3 startDate=1 finishMonth=2 finishDate=29 rankRates=[0,0,0,0] groupSRankExtraRate=n/a")]
    [InlineData("lotteries", "GachaItem.txt:2: rankRates: None of its groups has a prize of rank B.",
        "GachaItem: id=0 groupRateTable=1,500 rankRates=[0,5,0,0] groupSRankExtraRate=n/a\nItem: id=0 group=1 rank=2",
        "Item: id=0 group=1 rank=2; id=1 group=1 rank=4")]
    [InlineData("progress", "Campaign.txt:2: clearTerm: Sofa doesn't come to young and old realms alike: some can't win such a hunt.",
        "Monster: id=0 name=Sofa terrain=2\nCampaign: id=0 clearTerm=[[85,0,1,1]]", "Monster: id=0 name=Sofa terrain=1")]
    [InlineData("progress", "Trophy.txt:2: termScript: Whoever wakes the island quickly has cleared 55 cells when no fog is left.",
        "Area: id=0 initState=2\nTrophy: id=0 termScript=[[27,56,1]]", "Trophy: id=0 termScript=[[27,55,1]]")]
    [InlineData("progress", "Exp.txt:3: exp: Each level takes more experience than the one before.", "Exp: id=0; id=1", "Exp: id=0; id=1 exp=20")]
    [InlineData("progress", "Rank.txt:2: rank: No event and no study comes with this rank.", "Rank: id=0 rank=7", "Research: id=0 findTermScript=[[15,7,1]]")]
    [InlineData("progress", "Valuable.txt: The savings of type 14 add up to 110 %, which leaves nothing to pay.",
        "Valuable: id=0 bonusType=14 bonusMaxValue=60 flag=2; id=1 bonusType=14 bonusMaxValue=50 flag=2",
        "Valuable: id=0 bonusType=14 bonusMaxValue=60 flag=2")]
    [InlineData("progress", "Mission.txt:2: condTarget: Sofa lives in no district: such an errand can't be done.",
        "Monster: id=0 name=Sofa terrain=5 areaLevelMax=9\nArea: id=0 terrain=5 level=10\nMission: id=0 condTarget=0", "Area: id=0 terrain=5 level=9")]
    [InlineData("scripts", "Event.txt:2: termScript: [9, 2] (ResidentsNum) takes 2 arguments: Number, Comparison.",
        "Event: id=0 termScript=[[9,2]]", "Event: id=0 termScript=[[9,2,1]]")]
    [InlineData("scripts", "Event.txt:2: termScript: [9, 2, 6] (ResidentsNum): 6 is no Comparison.",
        "Event: id=0 termScript=[[9,2,6]]", "Event: id=0 termScript=[[9,2,5]]")]
    [InlineData("scripts", "Event.txt:2: termScript: [31, 0] is no condition.", "Event: id=0 termScript=[[31,0]]",
        "Event: id=0 execScript=[[31,0]]\nTalk: id=0")]
    [InlineData("scripts", "Event.txt:2: execScript: [44, 5] needs [32, 1] before it, or it covers the screen that should come first.",
        "Talk: id=0\nEvent: id=0 execScript=[[31,0],[44,5]]", "Event: id=0 execScript=[[31,0],[32,1],[44,5]]")]
    [InlineData("scripts", "Event.txt:2: execScript: A [42, n] without [43] swallows all later scripts.",
        "Event: id=0 execScript=[[42,1],[36]]", "Event: id=0 execScript=[[42,1],[36],[43]]")]
    [InlineData("scripts", "Event.txt:2: execScript: [32, 5]: [42, n] and [43] come in pairs, without a pause between them.",
        "Event: id=0 execScript=[[42,1],[32,5],[43]]", "Event: id=0 execScript=[[32,5],[42,1],[43]]")]
    [InlineData("scripts", "Trophy.txt:2: termScript: [79, 1, 1] needs friends, who may be away for ever.",
        "Trophy: id=0 termScript=[[79,1,1]]", "Trophy: id=0 termScript=[[9,1,1]]")]
    [InlineData("fixed rows", "Event.txt:2: onceLimit: must run once only (0).", "Event: id=21 onceLimit=1", "Event: id=21 onceLimit=0")]
    [InlineData("items", "Item.txt: There must be one item of type 15.", "Item: id=0 type=15; id=1 type=15", "Item: id=0 type=15")]
    [InlineData("sources", "MapChip.txt:2: id: No event, study, lottery, chest or district gives this building.",
        "MapChip: id=8 flag=1", "Area: id=0 secretChipId=8")]
    [InlineData("sources", "House.txt:2: craftCategory: Its owner can't make anything before the studio has been improved, and nobody says so.",
        "House: id=0 craftCategory=0 craftType=2 flag=1\nEquip: id=0 category=2 craftTermStudioLevel=5 flag=16",
        "Equip: id=0 category=2 craftTermStudioLevel=1 flag=16")]
    [InlineData("sources", "Skill.txt:2: id: No school, study, letter or job gives this skill: a realm can miss it for good.",
        "Skill: id=0\nTreasure: id=0 skillId=0 skillRate=30", "Skill: id=0 flag=2")]
    [InlineData("texts", "Item.txt:2: explain: Nothing fills <1> here.", "Item: id=0 explain=Gives_<0><br>or_<1>.", "Item: id=0 explain=Gives_<0>.")]
    [InlineData("texts", "Balloon.txt:2: text: \"Left? Right? Straight on?\" takes 2 lines of 14 letters; there is room for 1.",
        "Balloon: id=0 text=Left?_Right?_Straight_on?", "Balloon: id=0 text=Left?_Right?")]
    public void Faults_are_found_and_mended(string rule, string fault, string tables, string mended)
    {
        // The checker ends a fault with its rule in brackets, as in "Item.txt:2: prices: needs 2
        // entries, not 1. [shapes]". The cases leave that out, and it is added here from the first
        // argument, so a fault with the right words from the wrong rule doesn't pass.
        string expected = $"{fault} [{rule}]";
        // Asks only that the fault is among those found, because such small sets may break the
        // same rule in other places as well. The text is compared as a whole: whoever changes a
        // message, a column's name or a number in it has to change the case too. This check also
        // gives the next one its meaning, as it proves that the expected wording really occurs.
        Assert.Contains(expected, TableText.Check(tables, rule).Faults.Select(found => found.ToString()));
        // Takes the names of the mended tables, which is all that stands before the first colon of
        // a line. So each table needs a line of its own, its rows parted by semicolons, and a name
        // without spaces before it; otherwise it wouldn't match its counterpart in the faulty set.
        string[] changed = [.. mended.Split('\n').Select(table => table.Split(':')[0])];
        // A mended table replaces the faulty one as a whole, not row by row, and the tables it
        // doesn't name stay. When only Facility is mended, Rank, Warehouse, MapChip and Event are
        // kept, but the line has to repeat the store with id=1, or the town would lose it. A table
        // that the faulty set lacks, such as Monster in the first case, is simply added.
        string[] kept = [.. tables.Split('\n').Where(table => !changed.Contains(table.Split(':')[0]))];
        // Only this one fault has to be gone; others may remain, so a mended set needn't be a
        // complete realm. As the comparison is by the exact text, a mend that merely changes a
        // number in the message would pass as well: a new case should therefore put the value
        // right on the rule's own terms, as 35 does for a cost where the stores hold 35.
        Assert.DoesNotContain(expected, TableText.Check(string.Join('\n', [.. kept, mended]), rule).Faults.Select(found => found.ToString()));
    }
}
