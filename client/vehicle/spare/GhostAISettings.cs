/// <summary>Limits for the random driving style of generated ghosts.</summary>
public sealed class GhostAISettings : DataAsset
{
    // The anticipation times are in seconds.
    [Authored]
    internal float _minAnticipationTime = 1f;

    [Authored]
    internal float _maxAnticipationTime = 4f;

    /// <summary>
    /// Both limits of this level start at 0, so the draw yields 0 until an asset sets them.
    /// </summary>
    [Authored]
    internal float _minAdditionalDynamicSettingsLevel;

    [Authored]
    internal float _maxAdditionalDynamicSettingsLevel;

    [Authored]
    internal float _minCautionCoefficient;

    [Authored]
    internal float _maxCautionCoefficient = 0.9f;

    /// <summary>
    /// Jumps have limits of their own: by default their caution reaches up to 1, while general
    /// caution ends at 0.9.
    /// </summary>
    [Authored]
    internal float _minJumpCautionCoefficient;

    [Authored]
    internal float _maxJumpCautionCoefficient = 1f;

    [Authored]
    internal float _minLateralDeviationCoefficient = 0.1f;

    [Authored]
    internal float _maxLateralDeviationCoefficient = 0.7f;

    /// <summary>
    /// Has the same default limits as the lateral deviation above, but is set and drawn separately.
    /// </summary>
    [Authored]
    internal float _minRandomLateralDeviationCoefficient = 0.1f;

    [Authored]
    internal float _maxRandomLateralDeviationCoefficient = 0.7f;

    [Authored]
    internal float _minStabilityAssistanceCoefficient;

    [Authored]
    internal float _maxStabilityAssistanceCoefficient = 1f;

    /// <summary>
    /// With both limits at 0 by default, ghosts get no extra acceleration from this draw.
    /// </summary>
    [Authored]
    internal float _minExtraAccelerationCoefficient;

    [Authored]
    internal float _maxExtraAccelerationCoefficient;

    /// <summary>
    /// Draws anew on each read, as do the other properties here. Code that needs one steady style
    /// for a ghost must read each value once and keep it.
    /// </summary>
    public float RandomAnticipationTime => SharedRandom.Range(_minAnticipationTime, _maxAnticipationTime);

    public float RandomAdditionalDynamicSettingsLevel =>
        SharedRandom.Range(_minAdditionalDynamicSettingsLevel, _maxAdditionalDynamicSettingsLevel);

    /// <summary>
    /// Yields 0 to 0.9 with the default limits.
    /// </summary>
    public float RandomCautionCoefficient => SharedRandom.Range(_minCautionCoefficient, _maxCautionCoefficient);
    public float RandomJumpCautionCoefficient => SharedRandom.Range(_minJumpCautionCoefficient, _maxJumpCautionCoefficient);
    public float RandomLateralDeviationCoefficient => SharedRandom.Range(_minLateralDeviationCoefficient, _maxLateralDeviationCoefficient);

    /// <summary>
    /// The doubled word is meant literally: this is a random draw of the coefficient for random
    /// lateral deviation, independent of the draw for the lateral deviation itself.
    /// </summary>
    public float RandomRandomLateralDeviationCoefficient =>
        SharedRandom.Range(_minRandomLateralDeviationCoefficient, _maxRandomLateralDeviationCoefficient);

    /// <summary>
    /// The default limits span 0 to 1.
    /// </summary>
    public float RandomStabilityAssistanceCoefficient =>
        SharedRandom.Range(_minStabilityAssistanceCoefficient, _maxStabilityAssistanceCoefficient);

    public float RandomExtraAccelerationCoefficient =>
        SharedRandom.Range(_minExtraAccelerationCoefficient, _maxExtraAccelerationCoefficient);
}
