namespace Zorvik.TrackNetwork;

/// <summary>Computes a smooth chain of curves through given values, one coordinate at a time.</summary>
public static class SmoothPath
{
    /// <summary>Computes the two inner control values of each segment. The segments connect smoothly at the knots.</summary>
    public static void SmoothComputeControlPoints(float[] knots, out float[] p1, out float[] p2)
    {
        p1 = new float[knots.Length];
        p2 = new float[knots.Length];
        int n = knots.Length - 1;
        if (n < 1)
            return;

        // Solves a tridiagonal system of equations. The values above the diagonal are 1.
        var diagonal = new float[n];
        var right = new float[n];
        for (int i = 0; i < n; i++)
        {
            diagonal[i] = 4f;
            right[i] = 4f * knots[i] + 2f * knots[i + 1];
        }
        diagonal[0] = 2f;
        right[0] = knots[0] + 2f * knots[1];
        diagonal[n - 1] = 7f;
        right[n - 1] = 8f * knots[n - 1] + knots[n];
        for (int i = 1; i < n; i++)
        {
            float factor = (i == n - 1 ? 2f : 1f) / diagonal[i - 1];
            diagonal[i] -= factor;
            right[i] -= factor * right[i - 1];
        }

        p1[n - 1] = right[n - 1] / diagonal[n - 1];
        for (int i = n - 2; i >= 0; i--)
            p1[i] = (right[i] - p1[i + 1]) / diagonal[i];
        for (int i = 0; i < n - 1; i++)
            p2[i] = 2f * knots[i + 1] - p1[i + 1];
        p2[n - 1] = (knots[n] + p1[n - 1]) / 2f;
    }
}
