namespace Zorvik.UI.Animation;

/// <summary>Fades, moves and scales UI elements.</summary>
public static class TweenAnimUtils
{
    public static Tween Fade(UiRect rect, bool fadeIn, float time) => Fade(rect.GetComponent<CanvasGroup>()!, fadeIn, time);

    public static Tween Fade(CanvasGroup canvas, bool fadeIn, float time) => Fade(canvas, fadeIn ? 0f : 1f, fadeIn ? 1f : 0f, time);

    public static Tween Fade(CanvasGroup canvas, float beginValue, float endValue, float time)
    {
        canvas.SceneObject.SetActive(true);
        canvas.Alpha = beginValue;
        return Tween.Alpha(canvas, endValue, time);
    }

    /// <summary>Stops all tweens of the object's components.</summary>
    public static void DestroyAnims(SceneObject? go)
    {
        if (go == null)
            return;
        foreach (Component part in go.GetComponents<Component>())
            Tween.KillAll(part);
    }

    /// <summary>Moves an element to the position of another one.</summary>
    /// <param name="doScale">Also matches the target's width, by changing the scale.</param>
    public static void LocalMove(UiRect rect, UiRect targetRect, float time, bool doScale, AnimationCurve? animationCurve)
    {
        ApplyCurve(Tween.MoveLocal(rect, targetRect.LocalPosition - rect.LocalPosition, time).Relative(), animationCurve);
        if (doScale)
            ApplyCurve(Tween.Scale(rect, targetRect.SizeDelta.X / rect.SizeDelta.X, time), animationCurve);
    }

    /// <summary>Moves to the target and takes its size.</summary>
    public static void LocalMoveDeform(UiRect rect, UiRect targetRect, float time)
    {
        Tween.MoveLocal(rect, targetRect.LocalPosition - rect.LocalPosition, time).Relative();
        Tween.Size(rect, targetRect.SizeDelta, time);
    }

    public static void DeformInstant(UiRect rect, UiRect target)
    {
        rect.SizeDelta = target.SizeDelta;
        rect.LocalPosition = target.LocalPosition;
    }

    public static void Scale(UiRect rect, float scaleBegin, float scaleEnd, AnimationCurve? curve, float time)
    {
        rect.LocalScale = Vector3.One * scaleBegin;
        ApplyCurve(Tween.Scale(rect, scaleEnd, time), curve);
    }

    public static void ScaleAndAlpha(UiRect rect, float scaleBegin, float scaleEnd, AnimationCurve? curve, float time)
    {
        Scale(rect, scaleBegin, scaleEnd, curve, time);
        Fade(rect, fadeIn: true, time);
    }

    public static void PlayTweensWithId(string id, bool backwards)
    {
        List<Tween> tweens = Tween.FindAll(id);
        if (tweens.Count == 0)
            Logger.LogError(nameof(PlayTweensWithId), $"cant find id {id}");
        foreach (Tween tween in tweens)
        {
            if (backwards)
                tween.PlayBackwards();
            else
                tween.Play();
        }
    }

    public static void ActiveAndEnableAlpha(SceneObject go)
    {
        go.SetActive(true);
        go.GetComponent<CanvasGroup>()!.Alpha = 1f;
    }

    public static void MoveAndScaleToTargetEndPosition(UiRect rect, UiRect target)
    {
        rect.SceneObject.SetActive(true);
        rect.LocalScale = Vector3.One * (target.SizeDelta.X / rect.SizeDelta.X);
        rect.LocalPosition = target.LocalPosition;
    }

    /// <summary>Stops the element's tweens and resets its scale and position.</summary>
    /// <param name="intiPos">Zero in the first call, later the result of the first call.</param>
    /// <returns>The initial position.</returns>
    public static Vector3 ResetMoveAnim(UiRect rect, Vector3 intiPos)
    {
        DestroyAnims(rect.SceneObject);
        rect.LocalScale = Vector3.One;
        if (intiPos.Equals(Vector3.Zero))
            return rect.LocalPosition;
        rect.LocalPosition = intiPos;
        return intiPos;
    }

    private static void ApplyCurve(Tween tween, AnimationCurve? curve)
    {
        if (curve is not null)
            tween.With(curve);
    }
}
