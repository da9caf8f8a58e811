namespace Zorvik.Common;

public static class MathHelper
{
    /// <summary>A remainder with the divisor's sign, so that an index before the first wraps to the last. A divisor of 0 changes nothing.</summary>
    public static int PositiveModulo(int dividend, int divisor) => divisor switch
    {
        0 => dividend,
        -1 => 0,
        _ => (dividend % divisor + divisor) % divisor,
    };
}
