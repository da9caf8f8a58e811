using Zorvik.Graphics;

namespace Transitions;

/// <summary>Settings for the progress bar. The bar is an animation and doesn't show the exact progress.</summary>
public sealed class LoadingParameters : DataAsset
{
    [Authored]
    internal List<LoadingParameter> _parameters = [];

    [Authored]
    internal int _defaultNumberOfSteps = 1;

    // Durations are in seconds.
    [Authored]
    internal float _defaultLoadingDuration = 10f;

    [Authored]
    internal float _fastForwardLoadingDuration = 0.25f;

    [Authored]
    internal float _minLastStepWaitingRatio = 0.5f;

    [Authored]
    internal float _maxLastStepWaitingRatio = 0.95f;

    [Authored]
    internal float _minLastStepIncreaseRatio = 0.03f;

    [Authored]
    internal float _maxLastStepIncreaseRatio = 0.1f;

    [Authored]
    internal float _minLastStepIncreaseDuration = 0.5f;

    [Authored]
    internal float _maxLastStepIncreaseDuration = 1f;

    [Authored]
    internal float _minLastStepWaitingDuration = 1f;

    [Authored]
    internal float _maxLastStepWaitingDuration = 2.5f;

    public List<LoadingParameter> Parameters
    {
        get => _parameters;
        set => _parameters = value;
    }

    /// <summary>The number of times that the bar fills up. It starts empty each time.</summary>
    public int DefaultNumberOfSteps
    {
        get => _defaultNumberOfSteps;
        set => _defaultNumberOfSteps = value;
    }

    public float DefaultLoadingDuration
    {
        get => _defaultLoadingDuration;
        set => _defaultLoadingDuration = value;
    }

    /// <summary>Seconds for filling the bar once everything is loaded.</summary>
    public float FastForwardLoadingDuration
    {
        get => _fastForwardLoadingDuration;
        set => _fastForwardLoadingDuration = value;
    }

    /// <summary>The range of the random point at which the bar stops before it continues slowly.</summary>
    public float MinLastStepWaitingRatio
    {
        get => _minLastStepWaitingRatio;
        set => _minLastStepWaitingRatio = value;
    }

    public float MaxLastStepWaitingRatio
    {
        get => _maxLastStepWaitingRatio;
        set => _maxLastStepWaitingRatio = value;
    }

    public float MinLastStepIncreaseRatio
    {
        get => _minLastStepIncreaseRatio;
        set => _minLastStepIncreaseRatio = value;
    }

    public float MaxLastStepIncreaseRatio
    {
        get => _maxLastStepIncreaseRatio;
        set => _maxLastStepIncreaseRatio = value;
    }

    public float MinLastStepIncreaseDuration
    {
        get => _minLastStepIncreaseDuration;
        set => _minLastStepIncreaseDuration = value;
    }

    public float MaxLastStepIncreaseDuration
    {
        get => _maxLastStepIncreaseDuration;
        set => _maxLastStepIncreaseDuration = value;
    }

    public float MinLastStepWaitingDuration
    {
        get => _minLastStepWaitingDuration;
        set => _minLastStepWaitingDuration = value;
    }

    public float MaxLastStepWaitingDuration
    {
        get => _maxLastStepWaitingDuration;
        set => _maxLastStepWaitingDuration = value;
    }

    public LoadingParameter? GetParameter(GameManager.DunvikGameModes gameMode) =>
        _parameters.Find(parameter => parameter.GameMode == gameMode);
}

[Storable]
public sealed class LoadingParameter
{
    [Authored]
    internal GameManager.DunvikGameModes _gameMode;

    [Authored]
    internal List<ParametersByQualitySettings> _parameters = [];

    public GameManager.DunvikGameModes GameMode => _gameMode;

    /// <summary>Returns the parameters for the graphics quality of this machine.</summary>
    public ParametersByQualitySettings? GetAdequateSettings() =>
        GraphicsQualityManager.TryGetInstance is { } quality
            ? _parameters.Find(parameter => parameter.QualityMode == quality.CurrentGraphicsQualityMode)
            : null;
}

[Storable]
public sealed class ParametersByQualitySettings
{
    [Authored]
    internal GraphicsQualityMode _qualityMode;

    // Seconds; -1 if the duration isn't specified.
    [Authored]
    internal float _loadingDuration = -1f; // Stored; nothing reads it.

    [Authored]
    internal int _numberOfAsynchronousOperations = -1;

    public GraphicsQualityMode QualityMode => _qualityMode;
    public float LoadingDuration => _loadingDuration;

    /// <summary>The expected number of operations, from which the bar's minimum progress is calculated.</summary>
    public int NumberOfAsynchronousOperations => _numberOfAsynchronousOperations;
}
