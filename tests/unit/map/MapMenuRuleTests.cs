/*
 * Tests separate rules of the map menus: stake limits, icon visibility, context lookup, the
 * challenge layout, gauge timing, controller highlights and vehicle backgrounds. The tests share
 * no fields. They either call a static rule with plain values or build the few scene objects that
 * the menu needs, set its fields directly and read the result from flags, names or paths.
 */
using Map;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Tests.WorldMap;

/// <summary>Small rules of the menus around the world map's races.</summary>
public sealed class MapMenuRuleTests : GameTest
{
    [Fact]
    public void MaximumChallengeStakeDependsOnThePlayersLevel()
    {
        // The levels are out of order on purpose of the check: the result must not depend on how
        // the limits are sorted.
        UIChallengeSetup.BetLimit[] limits =
        [
            new() { _level = 5, _maxBet = 500 },
            new() { _level = 1, _maxBet = 100 },
            new() { _level = 10, _maxBet = 1000 },
        ];
        // The limit comes from the lowest entry above the player's level. Level 3 gets the 500 of
        // level 5, and level 5 already gets the 1000 of level 10. From level 10 on there is no
        // higher entry, so the highest one applies.
        Assert.Equal(
            [100, 500, 1000, 1000, 1000],
            ((int[])[0, 3, 5, 10, 40]).Select(level => UIChallengeSetup.GetMaxBet(limits, level, otherwise: 7))
        );
        Assert.Equal(7, UIChallengeSetup.GetMaxBet([], 3, otherwise: 7));
    }

    /// <summary>Menus choose which icons are visible. Most undiscovered places stay hidden.</summary>
    [Fact]
    public void IconVisibilityShowsTheSelectedIcons()
    {
        MapInfo race = Place("race");
        MapInfo cup = Place("cup");
        MapInfo hidden = Place("hidden");
        MapInfo far = Place("far");
        MapInfo zone = Place("zone");
        MapInfo spot = Place("spot");
        MapInfo challenge = Place("challenge");
        // The race is in neither list given to IconVisibility below, so it can be reached through
        // its championship alone.
        cup.Childrens = [race];
        foreach (MapInfo place in new[] { race, hidden, far, zone })
            place.IsDiscovered = false;
        far.IsVisibleOverClouds = true;
        zone.Type = MapInfo.MapInfoType.NewZone;
        spot.CanBeVisible = false;
        MapInfo[] all = [race, cup, hidden, far, zone, spot, challenge];
        foreach (MapInfo place in all)
            place.VisibilityMarker = false;
        var icons = new IconVisibility([cup, hidden, far, zone, spot], [challenge]);

        // Two undiscovered places are shown all the same: far is visible over clouds and zone is a
        // new zone. The spot is discovered but stays hidden because CanBeVisible is false.
        icons.ShowOnlyFirstIconsAndTrack();
        Assert.Equal("cup far zone challenge", Marked());
        icons.ShowListRecursive([cup, hidden], enable: true);
        // After these two calls the race is marked although it is undiscovered, while hidden still
        // isn't, even though it was asked for by name.
        icons.ShowChampRaces(cup, enable: true);
        Assert.Equal("race cup far zone challenge", Marked());
        icons.ShowOnlyIcon(far);
        icons.ShowChallengeIcons(enable: false);
        Assert.Equal("far", Marked());

        // Lists the names in the order of all, not in the order in which they were marked.
        string Marked() => string.Join(' ', all.Where(static place => place.VisibilityMarker).Select(static place => place.Name));

        static MapInfo Place(string name)
        {
            var place = new SceneObject(name).AddComponent<MapInfo>();
            place.IsDiscovered = true;
            return place;
        }
    }

    [Fact]
    public void MapInfoComesFromTheLastOpenedMapContext()
    {
        var menus = new MenuContextManagerMap(null);
        MenuContextContainer.Instance.SetNewManager(menus);
        MapInfo[] places = [new SceneObject("first").AddComponent<MapInfo>(), new SceneObject("second").AddComponent<MapInfo>()];
        foreach (MapInfo place in places)
            menus.PushContext(new MenuContextMap(place, null, null));
        // Both contexts have the same type, so the search has to start with the one pushed last.
        Assert.Same(places[1], menus.GetMapInfoFromContextType(typeof(MenuContextMap)));
    }

    [Fact]
    public void ChallengeModeHidesTheLeaderboard()
    {
        var holder = new SceneObject("Race");
        holder.SetActive(false);
        var menu = holder.AddComponent<UIChooseRaceMenu>();
        menu._panelLeaderboard = new SceneObject("Board").AddComponent<UIMapLeaderboard>();
        menu._versusModeText = new SceneObject("Versus", typeof(UiRect)).AddComponent<Label>();
        menu._normalModeButtons = (UiRect)new SceneObject("Buttons", typeof(UiRect)).Transform;
        // The expected values below follow this order: versus text, leaderboard, normal buttons.
        Component[] parts = [menu._versusModeText, menu._panelLeaderboard, menu._normalModeButtons];
        menu.ActivateChallengeMode(true);
        Assert.Equal([true, false, false], parts.Select(static part => part.SceneObject.ActiveSelf));
        menu.ActivateChallengeMode(false);
        Assert.Equal([false, true, true], parts.Select(static part => part.SceneObject.ActiveSelf));
        // A repeated call must keep the leaderboard visible. This would fail if the method
        // switched the state back and forth.
        menu.ActivateChallengeMode(false);
        Assert.True(menu._panelLeaderboard.SceneObject.ActiveSelf);
    }

    /// <summary>
    /// With a day or more left, the gauge updates every 300 seconds. With hours left, it waits for
    /// the seconds part to run out: 12 seconds at 3:20:12. At 3:20:00 that would be 0, so a short
    /// wait of 0.033 is used. Below one hour it updates every second.
    /// </summary>
    [Theory]
    [InlineData("1.02:05:09", 300f)]
    [InlineData("0.03:20:12", 12f)]
    [InlineData("0.03:20:00", 0.033f)]
    [InlineData("0.00:20:12", 1f)]
    public void GaugeUpdateIntervalFollowsTheRemainingTime(string left, float seconds) =>
        Assert.Equal(seconds, UICircularWIPGauge.ChoseBestGaugeUpdateInterval(TimeSpan.ParseExact(left, @"d\.hh\:mm\:ss", null)), 3);

    [Theory]
    [InlineData(ControllerMode.HorizontalTiltA, 3, ControllerMode.GamePadB)]
    [InlineData(ControllerMode.Buttons, 2, ControllerMode.GamePadA)]
    [InlineData(ControllerMode.GamePadB, -1, ControllerMode.GamePadB)]
    public void UnusedControllerModesHaveNoHighlight(ControllerMode mode, int highlight, ControllerMode withKeys)
    {
        var menu = new SceneObject("Menu").AddComponent<UIControlsMenu_mobile>();
        // Each image is named after its position, so the name shows which one FindHighlight
        // returned.
        menu._highlights =
        [
            .. Enumerable
                .Range(0, (int)ControllerMode._count)
                .Select(static i => new SceneObject($"{i}", typeof(UiRect)).AddComponent<Image>()),
        ];
        menu._unusedMod = [ControllerMode.GamePadA, ControllerMode.GamePadB];
        // A highlight of -1 in the test data means that none is expected, as for GamePadB, which
        // is listed as unused.
        Assert.Equal(highlight < 0 ? null : $"{highlight}", menu.FindHighlight(mode)?.Name);
        Assert.Equal(mode, UIControlsMenu_mobile.GetActiveMode(mode, hasMainDevice: false));
        // With a main device, the touch and tilt modes in these cases turn into a gamepad mode,
        // while GamePadB stays as it is.
        Assert.Equal(withKeys, UIControlsMenu_mobile.GetActiveMode(mode, hasMainDevice: true));
    }

    [Fact]
    public void VehicleClassesHaveTheirOwnBackgrounds()
    {
        VehicleClassImageDatabase grounds = DataAsset.Create<VehicleClassImageDatabase>();
        grounds._bundlePath = "grounds/";
        // Both names are the same, so the path doesn't depend on which of them is picked.
        grounds._subClassImageInfos[3]._fileNames = ["b1", "b1"];
        grounds._classImageInfos[4]._fileNames = ["classics"];
        Assert.Equal("grounds/b1", grounds.GetSubClassImageBundlePath(SubClass.B1));
        Assert.Equal("grounds/classics", grounds.GetClassImageBundlePath(Class.Classics));
        // A class without file names gives an empty path, not the bundle folder alone.
        Assert.Equal("", grounds.GetClassImageBundlePath(Class.A));
    }
}
