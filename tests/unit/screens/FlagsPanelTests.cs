/*
 * Opens the flags page for a player with a Korean flag, switches between continents, picks another
 * flag and closes the page. The database and the player's profile must be in place before
 * InitializePanel(), which chooses the first tab and the favourite from them. The local function
 * Looks() reads the tab sprites after a switch.
 */
using Database;
using Zorvik.Assets.Screens;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

public sealed class FlagsPanelTests : UiTest
{
    /// <summary>The profile gets the new flag when the page is left.</summary>
    [Fact]
    public void SelectedFlagIsStoredWhenThePanelCloses()
    {
        var flags = DataAsset.Create<FlagDatabase>();
        flags._flags = [Make("KE", Continent.AFRICA), Make("JP", Continent.ASIA), Make("KR", Continent.ASIA), Make("FR", Continent.EUROPE)];
        new SceneObject("Database").AddComponent<DatabaseManager>().DataAssets.Add(flags);
        var player = new KivoPlayerProfile { FlagCountryCode = "KR" };
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        FlagsPanel panel = FlagsPage.Add(Canvas);
        Sprite selected = Name("selected");
        Sprite uncut = Name("uncut");
        Sprite left = Name("left");
        Sprite right = Name("right");
        Sprite both = Name("both");
        panel._selectedNormal = selected;
        panel._uncutNormal = uncut;
        panel._leftNormal = left;
        panel._rightNormal = right;
        panel._bothSideNormal = both;
        StepFrames(2);
        panel.InitializePanel();
        StepFrames(2);
        Assert.Equal(Continent.ASIA, panel.CurrentTab!.Continent);
        Assert.Equal("KR", panel.FavouriteFlag!.CountryCode);
        // The tabs start with Africa, America and Asia. Tabs after the selected one get the left
        // sprite. The tab directly before it gets the right sprite if it is the first tab, as with
        // America below, and otherwise the both-sides sprite, as here.
        Assert.Equal([uncut, both, selected, left, left], Looks());
        panel.OnTabPressed((int)Continent.AFRICA);
        Assert.Equal([selected, left, left, left, left], Looks());
        panel.OnTabPressed((int)Continent.AMERICA);
        Assert.Equal([right, selected, left, left, left], Looks());
        panel.OnTabPressed((int)Continent.EUROPE);
        StepFrames(2);
        // Europe has one flag, so Assert.Single also proves that the two Asian items are gone. The
        // press only marks FR, and the profile keeps KR until TerminatePanel().
        panel.OnFlagPressed(Assert.Single(panel.GetComponentsInChildren<FlagItem>()));
        Assert.Equal("KR", player.FlagCountryCode);
        panel.TerminatePanel();
        Assert.Equal("FR", player.FlagCountryCode);
        ClearErrors();

        Sprite?[] Looks() => [.. panel.Tabs.Select(static tab => ((Image)tab.Button.TargetGraphic!).Sprite)];
        static Sprite Name(string name) => new(new Texture(4, 4) { Name = name }, new Rect(0f, 0f, 4f, 4f), default);
        static ResourceFlag Make(string code, Continent continent) =>
            new()
            {
                _countryCode = code,
                _continent = continent,
                _path = "",
            };
    }
}
