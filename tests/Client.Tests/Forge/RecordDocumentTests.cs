/*
 * Checks how MyXML reads records from text: attributes fill the fields, and a nested element wins
 * over the name attribute.
 */
namespace Kel.Tests;

public sealed class RecordDocumentTests : EngineTest
{
    [Fact]
    public void A_property_is_known_by_its_exact_name_unless_an_element_overrides_it()
    {
        GoodsRecastItem entry = Assert.Single(MyXML.LoadData<GoodsRecast>("""
            <Root><GoodsRecast level="3" sLevel="2" equipType="301">
              <Property name="ATTACK" ValueMax="9"/><Property name="400"><PropType>CRIT</PropType></Property><Property/>
            </GoodsRecast></Root>
            """)!.ItemList);
        Assert.Equal((3, 2, 301), (entry.Level, entry.SLevel, entry.EquipType));
        // ATTACK is read as 401, the nested CRIT gives 407 in spite of the name 400, and the empty
        // property gets zero for both values.
        Assert.Equal([(401, 9), (407, 0), (0, 0)], entry.PropertyList.Select(property => ((int)property.PropType, property.ValueMax)));

        const string Increments = """<Root><GoodsUpgrade level="1"><Property name="MAX_HP" propup="1.5"/></GoodsUpgrade></Root>""";
        PropertyLevelItem raised = MyXML.LoadData<GoodsUpgrade>(Increments)!.ItemList[0].PropertyList[0];
        Assert.Equal((EGOODS_ADDON_PRO.MAX_HP, 1.5f), (raised.proptype, raised.propup));
        // The name in small letters matches nothing, and one such property makes the whole load
        // return null.
        Assert.Null(MyXML.LoadData<GoodsUpgrade>(Increments.Replace("MAX_HP", "max_hp")));
    }
}
