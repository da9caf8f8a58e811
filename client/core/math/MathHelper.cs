namespace Zorvik.Common;

public static class MathHelper
{
    /// <summary>Returns a remainder with the divisor's sign, so that index -1 wraps to the last one. A divisor of 0 returns the dividend.</summary>
    public static int PositiveModulo(int dividend, int divisor) => divisor switch
    {
        0 => dividend,
        -1 => 0,
        _ => (dividend % divisor + divisor) % divisor,
    };
}
