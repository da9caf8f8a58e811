/*
 * Tests two helpers of the race code: a timer that fades a value between 0 and 1, and climate
 * settings that wait for a track. The timer test collects the value after each update and compares
 * the whole series. The climate test loads settings while there is no track, then builds one whose
 * Filter component records what it receives.
 */
using Zorvik.Race;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Component = Engine.Component;

namespace Zorvik.Tests.Race;

public sealed class RaceToolTests : GameTest
{
    [Fact]
    public void InterpolationTimerReversesFromItsCurrentValue()
    {
        var fade = new InterpolationTimer();
        // Gives Clock.FrameTime a value before it is read. Run steps no frames, so each update
        // uses this same time.
        StepFrames(1);
        float frame = Clock.FrameTime;
        // A fade of four frames moves by 0.25 per update. Three updates reach 0.75, and the way
        // back starts there instead of at 1. It arrives at 0 after three updates, and the fourth
        // stays at 0.
        fade.Start(frame * 4f, way: true);
        List<float> values = [.. Run(3)];
        fade.Start(frame * 4f, way: false);
        Assert.True(fade.IsFadingOut());
        values.AddRange(Run(4));
        Assert.Equal([0.25f, 0.5f, 0.75f, 0.5f, 0.25f, 0f, 0f], values.Select(static value => MathF.Round(value, 3)));
        Assert.True(fade.IsFadedOut());
        // A duration of 0 finishes the fade in Start, without an update.
        fade.Start(0f, way: true);
        Assert.True(fade.IsFadedIn());

        // Runs lazily: the timer is updated only while the caller enumerates the result, which
        // both callers do at once.
        IEnumerable<float> Run(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                fade.Update();
                yield return fade.GetValue();
            }
        }
    }

    [Fact]
    public void ClimateFilterIsAppliedBeforeTheTrackIsBuilt()
    {
        var settings = new ClimateFilterSettings
        {
            IncludedClimates = ["Rain"],
            Night = false,
            EnableSunAzimuth = true,
            SunAzimuth = 3,
        };
        // The second Load replaces the first one, which is still waiting. Tries staying at 0 shows
        // that its request to try the climate is dropped too.
        new ClimateFilterSettings().Load(tryClimate: true);
        settings.Load(tryClimate: false);
        var circuit = new SceneObject("circuit");
        Filter filter = circuit.AddComponent<Filter>();
        circuit.AddComponent<TrackComponent>();
        StepFrames(2);
        Assert.Equal("Rain", filter.IncludesClimates.Single());
        Assert.False(filter.Night);
        Assert.True(filter.Morning);
        Assert.Equal(3, filter.SunAzimuth);
        Assert.Equal(0, filter.Tries);
        // The filter must hold its own list, or clearing the settings would empty it.
        settings.IncludedClimates.Clear();
        Assert.Single(filter.IncludesClimates);

        ClimateFilterSettings copy = new();
        copy.CloneFromClimateFilter(filter);
        // The track exists now, so Load reaches the filter at once, without another frame.
        copy.Load(tryClimate: true);
        Assert.Equal((1, 3), (filter.Tries, copy.GetDayTimeCount()));
    }

    /// <summary>
    /// Night starts as true and Morning as false, the opposite of the expected values, so the
    /// checks can't pass on defaults.
    /// </summary>
    private sealed class Filter : Component, IClimateFilter
    {
        public int Tries;
        public string IncludeClimate { get; set; } = "";
        public List<string> IncludesClimates { get; set; } = [];
        public List<string> ExcludeClimates { get; set; } = [];
        public bool Morning { get; set; }
        public bool Midday { get; set; }
        public bool Evening { get; set; }
        public bool Night { get; set; } = true;
        public bool EnableSunAzimuth { get; set; }
        public int SunAzimuth { get; set; }
        public bool EnableSunElevation { get; set; }
        public int SunElevation { get; set; }

        public void Try() => Tries++;
    }
}
