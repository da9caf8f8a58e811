namespace Zorvik.Common;

public static class MathHelper
{
    /// <summary>Returns a remainder that is never negative for positive divisors, so that index -1 becomes the last index.</summary>
    public static int PositiveModulo(int dividend, int divisor) =>
        divisor switch
        {
            0 => dividend,
            -1 => 0,
            _ => (dividend % divisor + divisor) % divisor,
        };
}
