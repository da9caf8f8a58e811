/*
 * Keeps the last error and the error summed over time between calls, so one instance must follow
 * one error signal. Every Compute overload ends in the longest one, which updates both and limits
 * the result.
 */
namespace Zorvik.Ai;

/// <summary>Computes a correction from the size of an error, its duration and its rate of change.</summary>
public sealed class AiPidController(float proportionalCoef, float integralCoef, float derivativeCoef)
{
    private float _previousError;
    public float integralError;
    private float _proportionalCoef = proportionalCoef;
    private float _integralCoef = integralCoef;
    private float _derivativeCoef = derivativeCoef;

    public void ChangeCoefficients(float proportionalCoef, float integralCoef, float derivativeCoef)
    {
        _proportionalCoef = proportionalCoef;
        _integralCoef = integralCoef;
        _derivativeCoef = derivativeCoef;
    }

    public void Reset(float previousError)
    {
        // Passing the error that the next Compute will receive keeps its first rate of change at
        // 0.
        _previousError = previousError;
        integralError = 0f;
    }

    public void ResetIntegralError() => integralError = 0f;

    public float Compute(float error, float deltaTime) => Compute(error, deltaTime, float.NegativeInfinity, float.PositiveInfinity);

    /// <summary>
    /// These limits also bound the summed error, before its coefficient is applied.
    /// </summary>
    public float Compute(float error, float deltaTime, float minValue, float maxValue) =>
        Compute(error, deltaTime, minValue, maxValue, minValue, maxValue);

    public float Compute(float error, float deltaTime, float minValue, float maxValue, float minIntegralValue, float maxIntegralValue)
    {
        integralError = Math.Clamp(integralError + error * deltaTime, minIntegralValue, maxIntegralValue);
        // Needs a deltaTime above 0. An error that goes from 1 to 3 in 0.5 s changes by 4 per
        // second.
        float change = (error - _previousError) / deltaTime;
        _previousError = error;
        return Math.Clamp(_proportionalCoef * error + _integralCoef * integralError + _derivativeCoef * change, minValue, maxValue);
    }
}
