namespace Zorvik.Race.Sandbox;

// Evaluates the results of a race.
public abstract partial class IFindVehicleSettingsToMatchTime
{
    /// <summary>The time of a driver without a lap, slower than any real one.</summary>
    private const float NoLap = float.MaxValue;

    /// <param name="times">The time of each rival, in the order of the settings; null without a lap.</param>
    internal void EndRace(ReadOnlySpan<float?> times)
    {
        int former = _results.Count;
        for (int i = 0; i < Math.Min(times.Length, _current.Length); i++)
        {
            if (times[i] is not { } time)
                continue;
            _results.Add(new ResultData(_current[i], time));
            if (!_compiledData.TryGetValue(_current[i], out List<float>? driven))
            {
                driven = [];
                _compiledData[_current[i]] = driven;
            }
            driven.Add(time);
        }
        foreach (Target target in _targets)
        {
            if (target.Vehicles == 0)
                continue;
            if (target.Candidate is { } candidate)
            {
                float? time = target.RacerIndex < times.Length ? times[target.RacerIndex] : null;
                EvaluateCandidate(target, candidate, time ?? NoLap);
            }
            // `EvaluateCandidate` may have just removed the candidate.
            if (target.Candidate is null && (_results.Count < _minResultsToCheckPastResults || !CheckCandidatesFromCompileData(target)))
                FindNewCandidate(target, former);
        }
    }

    internal void UseSettings(Settings[] settings) => _current = settings;

    private bool IsValid(Target target, float time) => MathF.Abs(time - target.Time) <= _maxValidTimeThreshold;

    private void EvaluateCandidate(Target target, CandidateData candidate, float time)
    {
        if (IsValid(target, time))
        {
            candidate.Times.Add(time);
            if (candidate.ValidTriesCount >= _minTriesToValidateSettings)
                target.Vehicles = 0;
            return;
        }
        candidate.InvalidTimes.Add(time);
        if (candidate.InvalidTriesCount < _maxInvalidTries)
            return;
        target.Failed.Add(candidate.Settings);
        target.Dropped = candidate;
        target.Candidate = null;
        target.RacerIndex = -1;
        target.Vehicles = _maxVehiclesPerTime;
    }

    /// <summary>
    /// Chooses the settings whose time in the last race was closest to the target time. Does nothing if the difference is too large.
    /// </summary>
    private void FindNewCandidate(Target target, int firstResult)
    {
        ResultData closest = _results
            .Skip(firstResult)
            .Where(result => !target.Failed.Contains(result.Settings))
            .DefaultIfEmpty(new ResultData(default, NoLap))
            .MinBy(result => MathF.Abs(result.Time - target.Time));
        if (!IsValid(target, closest.Time))
            return;
        var candidate = new CandidateData(closest.Settings);
        candidate.Times.Add(closest.Time);
        Choose(target, candidate);
    }

    /// <summary>
    /// Chooses settings that have matched the target time in any race so far, preferably with many matches and a strong car. Returns false if there
    /// are none.
    /// </summary>
    private bool CheckCandidatesFromCompileData(Target target)
    {
        CandidateData? best = null;
        int mostValid = 0;
        foreach ((Settings settings, List<float> driven) in _compiledData)
        {
            List<float> valid = driven.FindAll(time => IsValid(target, time));
            if (valid.Count == 0 || driven.Count - valid.Count >= _maxInvalidTries || target.Failed.Contains(settings))
                continue;
            if (best is not null && (valid.Count < mostValid || !settings.UsesBetterSettings(best.Settings)))
                continue;
            best = new CandidateData(settings);
            best.Times.AddRange(valid);
            mostValid = valid.Count;
        }
        if (best is null)
            return false;
        Choose(target, best);
        return true;
    }

    private void Choose(Target target, CandidateData candidate)
    {
        SetCandidateSettings(target, candidate);
        target.Dropped = null;
        if (candidate.ValidTriesCount >= _minTriesToValidateSettings)
            target.Vehicles = 0;
    }
}
