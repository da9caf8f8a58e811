namespace Engine;

public abstract partial class Tween
{
    /// <summary>Animates any property of a component.</summary>
    public static PropertyTween To<TComponent, TValue>(
        TComponent target,
        AnimatedProperty<TComponent, TValue> property,
        TValue to,
        float seconds
    )
        where TComponent : Component
        where TValue : unmanaged
    {
        return new(target, property, AnimatedProperty<TComponent, TValue>.Pack(to), seconds);
    }

    /// <summary>Animates a number through a getter and a setter.</summary>
    public static ValueTween Value(Func<float> read, Action<float> write, float to, float seconds) => new(read, write, to, seconds);

    /// <summary>Moves an object to a world position.</summary>
    public static PropertyTween Move(Transform target, Vector3 to, float seconds) => To(target, Animated.Position, to, seconds);

    public static PropertyTween MoveLocal(Transform target, Vector3 to, float seconds) => To(target, Animated.LocalPosition, to, seconds);

    /// <summary>Moves a rectangle to a position relative to its anchors.</summary>
    public static PropertyTween Move(UiRect target, Vector2 to, float seconds) => To(target, Animated.AnchoredPosition, to, seconds);

    public static PropertyTween Size(UiRect target, Vector2 to, float seconds) => To(target, Animated.Size, to, seconds);

    public static PropertyTween Scale(Transform target, float to, float seconds) => Scale(target, Vector3.One * to, seconds);

    public static PropertyTween Scale(Transform target, Vector3 to, float seconds) => To(target, Animated.LocalScale, to, seconds);

    /// <summary>Rotates an object to these Euler angles, in degrees. Doesn't choose the shorter way.</summary>
    public static PropertyTween Rotate(Transform target, Vector3 to, float seconds) => To(target, Animated.LocalEulerAngles, to, seconds);

    public static PropertyTween Alpha(CanvasGroup target, float to, float seconds) => To(target, Animated.Alpha, to, seconds);

    public static PropertyTween Alpha(Graphic target, float to, float seconds) =>
        new(target, Animated.Color, new Vector4(0f, 0f, 0f, to), seconds, firstPart: 3);

    public static PropertyTween Color(Graphic target, Color to, float seconds) => To(target, Animated.Color, to, seconds);

    public static PropertyTween FontSize(TextGraphic target, float to, float seconds) => To(target, Animated.FontSize, to, seconds);

    /// <summary>Returns the tweens with this ID or for this component. Leaves out the parts of sequences.</summary>
    public static List<Tween> FindAll(object id) => Tweens.FindAll(id);

    /// <summary>Ends all tweens that <see cref="FindAll"/> returns.</summary>
    public static void KillAll(object targetOrId, bool complete = false)
    {
        foreach (Tween tween in Tweens.FindAll(targetOrId))
            tween.Kill(complete);
    }
}
