/*
 * Chooses what each rival drives: a wide spread in the first race, then a block of entries for
 * each target that still needs cars. Between races `EndRace` records the times, moves failed
 * candidates to `Dropped` and picks new ones. `SetupAiSettings` then retests a candidate, replaces
 * a dropped one with a neighbour, or fills the block with guesses interpolated from `_results`.
 * `RacerIndex` ties a candidate to its time in the next `EndRace`, so the order of the returned
 * array must be kept.
 */
namespace Zorvik.Race.Sandbox;

// Chooses the settings for the next race.
public abstract partial class IFindVehicleSettingsToMatchTime
{
    /// <summary>Returns the settings for the first race, spread over the whole range of cars and drivers.</summary>
    protected internal virtual Settings[] SetupAiOnFirstTry(int racerCount)
    {
        // With the default fields and 9 racers, 6 get cars from 0 to 1500 in steps of 300, and 3
        // get a skill of 0, 0.55 and 1.1. `Math.Max` avoids a division by zero for a group of one.
        int penalized = (int)MathF.Ceiling(_aiRatioVehiclesPercent * racerCount);
        int normal = racerCount - penalized;
        int piStep = (_highestPi - _lowestPi) / Math.Max(normal - 1, 1);
        float ratioStep = (_penalyAiRatioRange.Y - _penalyAiRatioRange.X) / Math.Max(penalized - 1, 1);
        return Enumerable
            .Range(0, racerCount)
            .Select(i =>
                i < normal
                    ? new Settings(_lowestPi + piStep * i, _defaultAiRatio)
                    : new Settings(0, _penalyAiRatioRange.X + ratioStep * (i - normal))
            )
            .ToArray();
    }

    /// <summary>Returns the settings for the next race. Each car tries to match one of the remaining lap times.</summary>
    protected internal virtual Settings[] SetupAiSettings(int racerCount)
    {
        // The targets may need more cars than the race has.
        var settings = new Settings[Math.Max(racerCount, CountVehicles())];
        int next = 0;
        foreach (Target target in _targets)
        {
            // Read before `SetCandidateSettings` can lower `Vehicles` to 1, because the array was
            // sized with this number.
            int count = target.Vehicles;
            if (count == 0)
                continue;
            if (target.Dropped is { } dropped)
            {
                SetCandidateSettings(target, new CandidateData(TryNewCandidate(dropped, target.Time)));
                target.Dropped = null;
            }
            if (target.Candidate is { } candidate)
            {
                settings[next] = candidate.Settings;
                target.RacerIndex = next;
            }
            else
                SetupAiForTime(target.Time, settings.AsSpan(next, count));
            next += count;
        }
        return settings;
    }

    /// <summary>Chooses settings between the closest slower and the closest faster result.</summary>
    protected virtual void SetupAiForTime(float time, Span<Settings> settings)
    {
        ResultData? slower = null;
        ResultData? faster = null;
        foreach (ResultData result in _results)
        {
            // An equal time counts as slower.
            if (result.Time >= time)
            {
                if (slower is null || result.Time < slower.Value.Time)
                    slower = result;
            }
            else if (faster is null || result.Time > faster.Value.Time)
                faster = result;
        }
        // A car with index 0 was still too fast, so only the skill is varied. Limits of 0 and 1.1
        // give three cars 0.275, 0.55 and 0.825, without repeating the limits.
        if (faster is { Settings: { Pi: 0 } worse })
        {
            float top = MathF.Min(worse.AiRatio, _penalyAiRatioRange.Y);
            float bottom = slower is { Settings: { Pi: < 1 } slow } ? slow.AiRatio : _penalyAiRatioRange.X;
            if (bottom > top)
                (top, bottom) = (bottom, top);
            for (int i = 0; i < settings.Length; i++)
                settings[i] = new Settings(0, bottom + (top - bottom) / (settings.Length + 1) * (i + 1));
            return;
        }
        if (faster is null)
            Logger.LogWarning(GetType().Name, $"The max pi is too small for time : {time}");
        int upper = faster?.Settings.Pi ?? 2 * _highestPi;
        int lower = slower?.Settings.Pi ?? _lowestPi;
        // A stronger car may have been slower, so the limits are sorted. Between 300 and 600,
        // three cars get 375, 450 and 525.
        int low = Math.Min(upper, lower);
        int high = Math.Max(upper, lower);
        for (int i = 0; i < settings.Length; i++)
            settings[i] = new Settings((int)MathF.Round(low + (high - low) / (settings.Length + 1f) * (i + 1)), _defaultAiRatio);
    }

    /// <summary>Returns settings one step weaker if the dropped candidate was too fast, otherwise one step stronger.</summary>
    private Settings TryNewCandidate(CandidateData dropped, float time)
    {
        (int pi, float ratio) = dropped.Settings;
        // If no try matched and the last one had no lap, the reference is `NoLap`, which leads to
        // a stronger step.
        bool wasFaster = dropped.ReferenceTime < time;
        bool isWeakest = pi == _lowestPi;
        if (!isWeakest)
            return new Settings(wasFaster ? Math.Max(_lowestPi, pi - _piOffset) : pi + _piOffset, _defaultAiRatio);
        if (wasFaster)
        {
            return new Settings(
                0,
                ratio == _defaultAiRatio ? _penalyAiRatioRange.Y : MathF.Max(_penalyAiRatioRange.X, ratio - _aiRatioOffset)
            );
        }
        // The skill climbs to the top of the penalty range; after that the car gets stronger and
        // the driver returns to the default skill.
        return ratio == _defaultAiRatio || ratio == _penalyAiRatioRange.Y
            ? new Settings(_piOffset, _defaultAiRatio)
            : new Settings(_lowestPi, MathF.Min(ratio + _aiRatioOffset, _penalyAiRatioRange.Y));
    }

    /// <summary>
    /// `Choose` may set `Vehicles` to 0 for a proven candidate, so it must call this first.
    /// </summary>
    private static void SetCandidateSettings(Target target, CandidateData candidate)
    {
        target.Candidate = candidate;
        target.Vehicles = 1;
    }
}
