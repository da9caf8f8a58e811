/*
 * Checks how a track gets its light: which climate, time of day and sun position may be chosen,
 * and what happens to lights that are already there. The constructor builds a track whose
 * environment holds two climates, and the tests call the static methods of Climates with it.
 * Filtering gives the possible entries and sun heights, and a random choice is then made from
 * these. The current probe index and the selected render settings are static, so they outlast a
 * single call and tests must set or reset them.
 */
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>Which light a track gets, and the position of its sun.</summary>
public sealed class ClimateTests : GameTest
{
    private readonly Track _track;
    private readonly Climates _climates = new() { _enabled = true };

    public ClimateTests()
    {
        _track = new SceneObject("Circuit").AddComponent<TrackComponent>().Instance!;
        _track.Profile.HaveShadowProbes = false;
        _climates._items = [new() { _name = "Clear sky" }, new() { _name = "Rain" }];
        // Climates finds its settings through the track's environment. Tests can still change
        // _climates afterwards, as the one that empties _items does.
        _track.RefEnvironment.Versionning(new TrackEnvironment { _climates = _climates });
    }

    [Fact]
    public void SunHasTwentyFourPositions()
    {
        Assert.Equal(24, Climates.GetSunRotations().Length);
        // The index counts eight sides for each of three heights: 2 * 8 + 7 = 23, the last of the
        // 24 positions. Side 7 is at 7 * 45 = 315 degrees.
        Assert.Equal(23, Climates.GetShadowProbeIndex(2, 7));
        Climates.CurrentShadowProbeIndex = 23;
        Vector3 angles = Climates.GetCurrentSunRotation().EulerAngles;
        Assert.Equal((40f, 315f), (MathF.Round(angles.X, 2), MathF.Round(angles.Y, 2)));
    }

    [Fact]
    public void ClimateFilterLimitsClimatesTimesAndSunPositions()
    {
        var filter = new SceneObject("Filter").AddComponent<ClimateFilter>();
        var heights = new List<int>();
        // Without a filter, two climates with four times of day each give 8 entries. The sun
        // heights come back through the list that is passed in.
        Assert.Equal(8, Climates.FilterDayTimeElevations(_track, null, heights).Count);
        Assert.Equal([0, 1, 2], heights);

        filter.IncludeClimate = "Clear";
        filter.ExcludeClimates = ["Rain"];
        filter.Evening = false;
        filter.EnableSunElevation = true;
        filter.SunElevation = 2;
        filter.EnableSunAzimuth = true;
        filter.SunAzimuth = 3;
        // The list still holds the heights of the unfiltered call, and RandomizeSunRotation below
        // must see just those that the filter allows.
        heights.Clear();
        Assert.Equal(["Night"], Climates.FilterDayTimeElevations(_track, filter, heights).Select(static entry => entry.Name));
        // The filter fixes both height and side, so the random choice has a single possible
        // result.
        Climates.RandomizeSunRotation(_track, filter, heights, out int height, out int side);
        Assert.Equal((2, 3), (height, side));
        Assert.True(filter.MatchClimate("Clear sky"));
        // The name contains the included word and the excluded word, and exclusion wins. "Fog"
        // fails because the included word is missing.
        Assert.False(filter.MatchClimate("Clear Rain"));
        Assert.False(filter.MatchClimate("Fog"));
    }

    /// <summary>
    /// Both players of a duel get the same light, because their games use the same seed. Choosing with a seed doesn't affect other random numbers.
    /// </summary>
    [Fact]
    public void SameSeedChoosesTheSameClimate()
    {
        // The first set collects the seeded choices and the second the unseeded ones, so that both
        // can be checked for variety.
        var drawn = new HashSet<string>[] { [], [] };
        for (int seed = 0; seed < 20; seed++)
        {
            string one = Draw(seed);
            string other = Draw(seed);
            Assert.Equal(one, other);
            drawn[0].Add(one);
            drawn[1].Add(Draw(null));
        }
        // At least 5 different results in 20 draws show that seeds don't all lead to the same
        // light. 20 is simply the number of draws.
        Assert.All(drawn, static lights => Assert.InRange(lights.Count, 5, 20));

        string Draw(int? seed)
        {
            var heights = new List<int>();
            List<Climates.DayTimeElevation> entries = Climates.FilterDayTimeElevations(_track, null, heights);
            SharedRandom.State luck = SharedRandom.Current;
            Climates.DayTimeElevation light = Climates.PickRandom(_track, null, entries, heights, seed, out int height, out int side);
            // The shared random state has to move on without a seed and stay untouched with one.
            // Otherwise a seeded choice would change random numbers drawn elsewhere.
            Assert.Equal(seed is null, SharedRandom.Current != luck);
            return $"{entries.IndexOf(light)} {height} {side}";
        }
    }

    [Fact]
    public void ClimateFilterListsItsChoicesForTools()
    {
        var filter = new ClimateFilter
        {
            Morning = false,
            Midday = false,
            Night = false,
        };
        // Evening keeps its default and is the one time of day left, so the call succeeds. As soon
        // as Night is allowed too, the time is no longer definite and the call returns false.
        Assert.True(filter.TrySetDayTime(false));
        filter.Night = true;
        Assert.False(filter.TrySetDayTime(false));
        List<int> items = [];
        List<string> labels = [];
        List<string> climates = [];
        ClimateFilter.ComboSunAzimuth(items, labels);
        // No track is passed here, but the names expected below are those of the climates that the
        // constructor gave to _track.
        ClimateFilter.ComboClimate(climates, []);
        Assert.Equal((7, "315"), (items[^1], labels[^1]));
        Assert.Equal(["Clear sky", "Rain"], climates);
    }

    /// <summary>The asset bundles of climates exist in high and low resolution.</summary>
    [Theory]
    [InlineData("Ring", "climates/clear_High")]
    [InlineData("Ring_Med", "climates/clear_High")]
    [InlineData("Ring_Low", "climates/clear_Low")]
    public void ClimateBundleMatchesTheResolutionOfTheLevel(string level, string path)
    {
        // The ending of the root object's name decides the resolution: "_Low" swaps the ending of
        // the bundle, while "_Med" keeps the high one.
        _track.SceneObject!.Transform.Root.Name = level;
        Assert.Equal(path, Climates.GetAssetBundle(_track, "climates/clear_High"));
    }

    [Fact]
    public void SunPlacedInTheTrackTurnsToTheNearestSunPosition()
    {
        Light sun = AddLight("");
        sun.Transform.EulerAngles = new Vector3(24f, 350f, 0f);
        Climates.Choose(_track);
        // A frame passes before the check, so that a removal of the light would have taken effect
        // by then.
        GameLoop.Step();
        Assert.True(sun != null);
        Vector3 angles = sun.Transform.EulerAngles;
        Assert.Equal((25f, 315f), (MathF.Round(angles.X, 2), MathF.Round(angles.Y, 2)));
        Assert.Equal(Climates.GetShadowProbeIndex(1, 7), Climates.CurrentShadowProbeIndex);

        // With two lights, the sun is ambiguous.
        AddLight("");
        // The probe index is set to 0 even though the sun can't be determined and an error is
        // logged.
        Climates.ApplySunRotation(_track, 0, 0);
        ExpectError("Wrong nb light found : 2");
        Assert.Equal(0, Climates.CurrentShadowProbeIndex);
    }

    /// <summary>Night races select other render settings before the circuit is activated. These are used instead of a climate.</summary>
    [Fact]
    public void ClimateIsntChosenIfOtherRenderSettingsAreSelected()
    {
        AddLight(DontSave.TagName);
        var looks = new SceneObject("Looks");
        looks.Transform.SetParent(_track.SceneObject!.Transform);
        looks.SetActive(false);
        looks.AddComponent<RenderSettingsSelector>()._renderSettingsOptions = [new() { _optionIndex = 4 }];
        RenderSettingsSelector.SetSelectedRenderSettingsOption(4);
        // Choosing from an empty list would log an error.
        _climates._items.Clear();
        // There is no assertion, because the test passes if no error is logged: the selected
        // option 4 exists below the track, so no climate is drawn from the empty list.
        Climates.Choose(_track);
        // The selection is static and would otherwise keep later tests from choosing a climate.
        RenderSettingsSelector.ResetSelectedRenderSettingsOption();
    }

    [Fact]
    public void NewClimateLightReplacesThePreviousOne()
    {
        Light first = AddLight(DontSave.TagName);
        // Templates are inactive.
        var next = new SceneObject("Evening");
        next.SetActive(false);
        next.AddComponent<TrackRenderSettings>();
        // A template without TrackRenderSettings is refused before anything is removed, so the
        // first light survives.
        Assert.Null(Climates.TryInstantiateSettings(_track, new SceneObject("Sky alone")));
        Assert.True(first != null);
        SceneObject light = Climates.TryInstantiateSettings(_track, next)!;
        // The variable was never reassigned, so this comparison is true because the object has
        // been destroyed. No frame has passed, so the replacement takes effect at once.
        Assert.True(first == null);
        light.SetActive(true);
        Assert.Same(light, Climates.GetSettings(_track)!.SceneObject);
        Assert.True(Climates.TryDestroySettings(_track));
    }

    /// <summary>
    /// The light hangs below the track, where the tests expect Climates to find it. The tag
    /// distinguishes lights that a new climate may replace.
    /// </summary>
    private Light AddLight(string tag)
    {
        var light = new SceneObject("Light", typeof(Light), typeof(TrackRenderSettings)) { Tag = tag };
        light.Transform.SetParent(_track.SceneObject!.Transform);
        return light.GetComponent<Light>()!;
    }
}
