/*
 * Checks the query text that Query and the filter classes build for the server, without sending
 * anything. Setters may be called in any order, since BuildQuery puts the parts in a fixed one:
 * select, order, filter, expand, top, skip. Values are escaped as each condition is written, and
 * property names are checked against the entity type.
 */
using Ravura.AssetManagerServer;
using Ravura.Models.AsseManager;

namespace Ravura.Tests.EntityServer;

public class QueryTests
{
    [Fact]
    public void All_parts_of_a_query_stand_in_the_order_of_the_server()
    {
        var query = new Query<Character>();
        // A query with no parts is still a lone question mark.
        Assert.Equal("?", query.BuildQuery());

        query.SetSkip(6);
        query.SetMaxTop(3);
        query.ExpandField("Group").ThenExpand("Currency");
        query.ExpandField("AssetStoreInfo");
        // Group is already expanded with Currency inside; naming it again neither repeats it nor
        // loses the nested part.
        query.SetExpandFieldsNames("Group", "AssetStoreInfo");
        query.SetFilters(
            new FilterSetup("Id", FilterType.LessThanOrEquals, 50),
            new FilterSetup("ModifiedTime", FilterType.LessThanOrEquals, new DateTime(2024, 1, 2, 3, 4, 5)));
        query.SetOrderBy("Id", OrderByType.Descend);
        query.SetSelectedFieldsNames("Id", "GroupId", "Name");
        // Neither the star nor a name selected before adds anything to the selection.
        query.SetSelectedFieldsNames("*", "Name");

        Assert.Equal(
            "?$select=Id,GroupId,Name&$OrderBy=Id%20desc&$Filter=Id%20le%2050%20and%20ModifiedTime%20le%202024-01-02T03:04:05Z"
            + "&$Expand=Group($Expand=Currency),AssetStoreInfo&$top=3&$skip=6",
            query.BuildQuery());
    }

    /// <summary>
    /// A quote is doubled and then percent-encoded, giving %27%27, and &amp; becomes %26, so
    /// neither can end the value or begin another parameter. A null leaves the value empty.
    /// Ignoring case lowers both sides, so "AbC" is compared as 'abc'. A text condition given the
    /// number 5 ends up with an empty text.
    /// </summary>
    [Theory]
    [InlineData(FilterType.Equals, "it's & more", false, "Name%20eq%20'it%27%27s%20%26%20more'")]
    [InlineData(FilterType.Equals, null, false, "Name%20eq%20")]
    [InlineData(FilterType.GreatThan, true, false, "Name%20gt%20true")]
    [InlineData(FilterType.Contains, "AbC", false, "contains(tolower(Name),'abc')")]
    [InlineData(FilterType.StartWith, "AbC", true, "startswith(Name,'AbC')")]
    [InlineData(FilterType.EndWith, 5, false, "endswith(tolower(Name),'')")]
    public void A_value_cannot_leave_its_condition(FilterType type, object? value, bool caseSensitive, string text) =>
        Assert.Equal(text, new FilterSetup("Name", type, value, caseSensitive).ToString());

    [Fact]
    public void Groups_of_conditions_stand_in_brackets()
    {
        var query = new Query<Character>();

        // Each nested group gets its own brackets but the outer chain gets none. As "and" binds
        // tighter than "or" in OData, the last two conditions belong together here.
        query.SetFilters(new ComplexFilterSetup(new FilterSetup("Id", FilterType.LessThan, 100).AppendOr("Name", FilterType.Contains, "ab", false))
            .AppendOr(new FilterSetup("GroupId", FilterType.Equals, 10))
            .AppendAnd(new FilterSetup("GroupId", FilterType.Equals, 10).AppendAnd("Name", FilterType.Contains, "Cd", false)));

        Assert.Equal(
            "?$Filter=(Id%20lt%20100%20or%20contains(tolower(Name),'ab'))%20or%20GroupId%20eq%2010"
            + "%20and%20(GroupId%20eq%2010%20and%20contains(tolower(Name),'cd'))",
            query.BuildQuery());
    }

    [Fact]
    public void What_an_entity_does_not_have_cannot_be_asked_for()
    {
        var query = new Query<Character>();

        // Unknown names in filters and selections are dropped silently, while expanding or
        // ordering by them throws.
        query.SetFilters(new FilterSetup("Shoe", FilterType.Equals, 1));
        query.SetSelectedFieldsNames("Shoe");

        Assert.Equal("?", query.BuildQuery());
        Assert.Equal("Type Character has no property Shoe", Assert.ThrowsAny<Exception>(() => query.ExpandField("Shoe")).Message);
        Assert.Equal(
            "Type Character does not have property \"Shoe\"",
            Assert.ThrowsAny<Exception>(() => query.SetDeepOrderBy(["Shoe", "Size"], OrderByType.Ascend)).Message);
    }
}
