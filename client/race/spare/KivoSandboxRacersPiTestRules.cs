/*
 * Spreads the rivals' cars over a range of performance indices, continuing in the next race where
 * the last one stopped. `_nextPiToTest` carries the progress: `OnSessionStarted` resets it,
 * `GetOpponentsCount` derives the number of rivals from it, and `SetupAiRacers` advances it with
 * each car. The count must therefore be taken before the cars are set up.
 */
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

/// <summary>Gives the rivals' cars evenly spaced performance indices.</summary>
public sealed class KivoSandboxRacersPiTestRules
    : DataAsset,
        ISandboxOpponentsCountComputer,
        ISandboxAiSetupComputer,
        ISandboxSessionStartListener,
        ISandboxNewSessionStepListener,
        ISandboxSessionEndCondition
{
    public enum PiRangeMode
    {
        Custom = 0,
        Duels = 1,
        GPEvents = 2,
        Single = 3,
    }

    private const int DefaultOpponentCount = 20;

    /// <summary>How the range of the performance index is chosen. Only the custom range is supported.</summary>
    [Authored]
    internal PiRangeMode _piRangeMode;

    [Authored]
    internal int _maxRacers = 20;

    /// <summary>Whether to start again with the lowest index after the highest one.</summary>
    [Authored]
    internal bool _resetPIOnNewStepWithNoAI = true;

    [Authored]
    internal int _piOffset = 100;

    [Authored]
    internal int _lowestPi;

    [Authored]
    internal int _highestPi = 1500;

    /// <summary>The skill of an AI driver by the car's performance index.</summary>
    [Authored]
    internal AnimationCurve _aiRatioCurve = new();

    /// <summary>
    /// Holds no usable index until `OnSessionStarted` has run.
    /// </summary>
    private int _nextPiToTest = int.MinValue;

    public void OnSessionStarted(SandboxRaceMode raceMode) => _nextPiToTest = _lowestPi;

    public void OnNewSessionStepRequested(int sessionStep)
    {
        if (_resetPIOnNewStepWithNoAI && _nextPiToTest >= _highestPi)
            _nextPiToTest = _lowestPi;
    }

    public int GetOpponentsCount(SandboxRaceMode raceMode, int sessionStep)
    {
        // With the defaults, 1500 / 100 + 1 gives 16 rivals, as both ends are included. Rounding
        // up adds a car for a last, shorter step. Once the index has passed the highest by a full
        // step, the result is 0.
        if (_piRangeMode == PiRangeMode.Custom)
            return Math.Clamp((int)MathF.Ceiling((_highestPi - _nextPiToTest) / (float)_piOffset) + 1, 0, _maxRacers);
        Logger.LogError(nameof(KivoSandboxRacersPiTestRules), "PI mode not implemented ! Using default number of opponents");
        return DefaultOpponentCount;
    }

    public void SetupAiRacers(SandboxRaceMode raceMode, int sessionStep)
    {
        if (_piRangeMode != PiRangeMode.Custom)
        {
            Logger.LogError(nameof(KivoSandboxRacersPiTestRules), "PI mode not implemented ! No specific setup for the AI");
            return;
        }
        foreach (Racer racer in SandboxRulesHelpers.GetAiRacers(raceMode))
        {
            // The limit makes the last car land on `_highestPi` when the range is no multiple of
            // the step: with a highest index of 1450, 1400 is followed by 1450.
            int pi = Math.Min(_nextPiToTest, _highestPi);
            racer.Actor!.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(pi));
            racer.Actor.Controller!.ApplyAiRatio(_aiRatioCurve.Evaluate(pi));
            _nextPiToTest = pi + _piOffset;
        }
    }

    public bool CanEndSession(SandboxRaceMode raceMode, SandboxSession session, int sessionStep) => true;
}
