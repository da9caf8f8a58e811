namespace Zorvik.Common;

public static class AnimationExtensions
{
    /// <summary>Poses an object as all its clips begin, one after the other, and leaves them off.</summary>
    public static void _Rewind(this ClipPlayer animation)
    {
        foreach (ClipState state in animation.States)
        {
            state.Time = 0f;
            state.Enabled = true;
            state.Weight = 1f;
            animation.Sample();
            state.Enabled = false;
        }
    }
}
