namespace Zorvik.Assets.Screens;

/// <summary>Creates clips for a camera that always looks at a target.</summary>
internal static class CameraFlight
{
    private const int Keys = 25;

    /// <param name="place">The camera's position, for a progress from 0 to 1.</param>
    /// <param name="target">The point that it looks at.</param>
    public static AnimationClip Make(string name, float seconds, Func<float, Vector3> place, Func<float, Vector3> target)
    {
        var keys = new (float Time, Vector3 Place, Vector3 Turn)[Keys];
        for (int i = 0; i < Keys; i++)
        {
            float part = i / (Keys - 1f);
            Vector3 turn = Quaternion.LookRotation(target(part) - place(part)).EulerAngles;
            // Avoids jumps from 360 to 0 degrees.
            if (i > 0)
            {
                turn =
                    keys[i - 1].Turn
                    + new Vector3(Maths.DeltaAngle(keys[i - 1].Turn.X, turn.X), Maths.DeltaAngle(keys[i - 1].Turn.Y, turn.Y), 0f);
            }
            keys[i] = (part * seconds, place(part), turn);
        }
        var clip = new AnimationClip(name);
        clip.SetCurves(
            "",
            Animated.LocalPosition,
            Curve(static key => key.Place.X),
            Curve(static key => key.Place.Y),
            Curve(static key => key.Place.Z)
        );
        clip.SetCurves(
            "",
            Animated.LocalEulerAngles,
            Curve(static key => key.Turn.X),
            Curve(static key => key.Turn.Y),
            Curve(static key => key.Turn.Z)
        );
        return clip;

        AnimationCurve Curve(Func<(float Time, Vector3 Place, Vector3 Turn), float> read) =>
            AnimationCurve.Smooth([.. keys.Select(key => (key.Time, read(key)))]);
    }
}
