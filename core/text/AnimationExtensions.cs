namespace Zorvik.Common;

public static class AnimationExtensions
{
    /// <summary>Applies the first frame of each clip. Afterwards, all clips are disabled.</summary>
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
