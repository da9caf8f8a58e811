using Vehicle;
using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;
using static AssistancesProfile;

namespace Zorvik.UI;

// Applies the assists to the car and stores them, as values from 0 to 1. The player's custom values only change in the custom mode.
public abstract partial class IUIAssistancesMenu
{
    protected virtual void ApplyBrakingAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is not { } car)
            return;
        car.AutoBrakingCoefficient = AssistanceBindings.EvaluateAutoBrakingCoefficient(value);
        car.Analyzer.JumpCautionCoefficient = AssistanceBindings.EvaluateJumpCautionCoefficient(value);
    }

    protected virtual void ApplyAccelerationAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is { } car)
            car.AutoVelocityCoefficient = AssistanceBindings.EvaluateAutoVelocityCoefficient(value);
    }

    protected virtual void ApplySteeringAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is not { } car)
            return;
        car.AutoSteeringControlCoefficient = AssistanceBindings.EvaluateAutoSteeringControlCoefficient(value);
        car.AutoSteeringControlMaxVelocity = AssistanceBindings.EvaluateAutoSteeringControlMaxVelocity(value);
    }

    /// <summary>Applies the stability assist to the player's car, and adjusts the rivals' cars to match.</summary>
    protected virtual void ApplyStabilityAssistanceToDynamics(float value)
    {
        if (PlayerDynamics is null)
            return;
        ChooseStability(value);
        foreach (Dynamics rival in OpponentsDynamics)
            IRaceMode.ApplyRivalAssistance(rival, value);
    }

    /// <summary>Applies this value, or the value that the player's controls require, whichever is higher.</summary>
    protected void ChooseStability(float value) => _player?.ChooseStabilityAssistance(value);

    protected virtual void ApplyTractionControlAssistanceToDynamics(float value) =>
        Logger.LogError(nameof(IUIAssistancesMenu), "Traction Control not yet implemented");

    protected virtual void SaveAssistancesMode(Mode mode)
    {
        if (Settings is not { } settings)
            return;
        settings.AssistancesMode = mode;
        StoredPrefsHelper.SetInt(KivoConstants.ASSISTANCE_MODE_KEY, (int)mode);
    }

    protected virtual void SaveBrakingAssistance(float value)
    {
        if (Settings is not { } settings)
            return;
        settings.BrakingAssistance = value;
        if (settings.AssistancesMode != Mode.Custom)
            return;
        settings.CustomAssistBrakes = value;
        StoredPrefsHelper.SetFloat(KivoConstants.ASSISTANCE_CUSTOM_BRAKES_KEY, value);
    }

    protected virtual void SaveAccelerationAssistance(float value)
    {
        if (Settings is { } settings)
            settings.AccelerationAssistance = value;
    }

    protected virtual void SaveSteeringAssistance(float value)
    {
        if (Settings is not { } settings)
            return;
        settings.SteeringAssistance = value;
        if (settings.AssistancesMode != Mode.Custom)
            return;
        settings.CustomAssistSteering = value;
        StoredPrefsHelper.SetFloat(KivoConstants.ASSISTANCE_CUSTOM_STEERING_KEY, value);
    }

    protected virtual void SaveStabilityAssistance(float value)
    {
        if (Settings is not { } settings)
            return;
        settings.AntiSkiddingAssistance = value;
        if (settings.AssistancesMode != Mode.Custom)
            return;
        settings.CustomAssistStability = value;
        StoredPrefsHelper.SetFloat(KivoConstants.ASSISTANCE_CUSTOM_STABILITY_KEY, value);
    }

    protected virtual void SaveTractionControlAssistance(float value)
    {
        if (Settings is { } settings)
            settings.TractionControlAssistance = value;
    }

    /// <param name="awareness">Above 0 the braking assist also reacts to other cars.</param>
    protected virtual void SaveAssistanceAIAwareness(int awareness)
    {
        if (GameManager.HasInstance)
            StoredPrefsHelper.SetInt(KivoConstants.ASSIST_AI_AWARENESS_KEY, awareness);
    }

    protected virtual void SaveRacingLineType(RacingLineDrawMode mode)
    {
        if (Settings is not { } settings)
            return;
        settings.RacingLineDrawMode = mode;
        StoredPrefsHelper.SetInt(KivoConstants.RACING_LINE_DRAW_MODE_KEY, (int)mode);
    }

    public virtual void SaveSteeringSensitivity(float sensitivity) =>
        StoredPrefsHelper.SetFloat(KivoConstants.SENSITIVITY_KEY, sensitivity);
}
