/*
 * Lowers the speed limit of the automatic steering during an overtaking manoeuvre and restores it
 * afterwards. CheckSteeringAssistanceStatus limits how often this is judged; each update first
 * adopts a limit that other code has set, then switches the reduction. SetSteeringAssistance
 * computes the limit from the stored default, not from the current value, so repeated switching
 * doesn't compound the factors.
 */
namespace Zorvik.Ai;

/// <summary>The steering of the assistance. It steers less while the player overtakes.</summary>
public abstract partial class AssistanceState<T>
{
    private float _previousSteeringValidityTime;

    // The maximum steering speed of the assistance: the value that other code has set, and the value that this class has computed from it.
    private float _defaultAutoSteeringControlMaxVelocity;
    /// <summary>
    /// NaN equals nothing, so the first check takes the current limit as the default.
    /// </summary>
    private float _ownAutoSteeringControlMaxVelocity = float.NaN;

    /// <summary>
    /// True while the overtaking factor applies; the steering is then scaled, not necessarily off.
    /// </summary>
    private bool _hasDisabledSteeringAssistance;

    protected void CheckSteeringAssistanceStatus(float currentTime)
    {
        // If the clock has jumped back, say from 50 to 0, updates would otherwise stop until it
        // passed 50 again.
        if (currentTime < _previousSteeringValidityTime)
            _previousSteeringValidityTime = currentTime;
        if (currentTime - _previousSteeringValidityTime <= StateSettings.SteeringAssistanceDisablingUpdatePeriod)
            return;
        UpdateSteeringAssistanceValidity();
        _previousSteeringValidityTime = currentTime;
    }

    protected void UpdateSteeringAssistanceValidity()
    {
        CheckSteeringAssistanceChange();
        if (IsOvertaking())
            TryDisableSteeringAssistance();
        else
            TryEnableSteeringAssistance();
    }

    /// <summary>
    /// A limit that differs from the last one written here comes from other code. With a total
    /// factor of 0.5, an outside value of 3 becomes the default and 1.5 is written back.
    /// </summary>
    protected void CheckSteeringAssistanceChange()
    {
        float current = Dynamics.AutoSteeringControlMaxVelocity;
        if (current == _ownAutoSteeringControlMaxVelocity)
            return;
        _defaultAutoSteeringControlMaxVelocity = current;
        SetSteeringAssistance(_hasDisabledSteeringAssistance);
    }

    protected bool IsOvertaking()
    {
        foreach (OpponentAvoidanceData opponent in AvoidanceSystem.OpponentsAvoidanceData ?? [])
        {
            if (!opponent.IsValid)
                continue;
            if (opponent.TTC >= 0f && opponent.TTC < StateSettings.OvertakingTryMinTTC)
                return true;
            if (
                opponent.SiTime >= 0f
                && opponent.SiTime < StateSettings.OvertakingTryMinSI
                && opponent.AiBehaviour is not null
                && opponent.Dynamics.LongitudinalVelocity <= AiData.LongitudinalVelocity
            )
                return true;
        }
        return false;
    }

    protected void TryEnableSteeringAssistance()
    {
        if (_hasDisabledSteeringAssistance)
            SetSteeringAssistance(isDisabled: false);
    }

    protected void TryDisableSteeringAssistance()
    {
        if (!_hasDisabledSteeringAssistance)
            SetSteeringAssistance(isDisabled: true);
    }

    private void SetSteeringAssistance(bool isDisabled)
    {
        _hasDisabledSteeringAssistance = isDisabled;
        float coef = Assistance.AutoSteeringControlMaxVelocityCoef * (isDisabled ? StateSettings.OvertakingSteeringAssistanceCoef : 1f);
        Dynamics.AutoSteeringControlMaxVelocity = _defaultAutoSteeringControlMaxVelocity * coef;
        // Read back from the property, so that a value changed by its setter isn't mistaken for an
        // outside change.
        _ownAutoSteeringControlMaxVelocity = Dynamics.AutoSteeringControlMaxVelocity;
    }
}
