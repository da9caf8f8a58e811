namespace Zorvik.UI.Animation;

// Creates clips from descriptions, starting at the element's current values.
public sealed partial class AnimationGenerator
{
    public void GenerateAnimation(GeneratedAnimation description)
    {
        if (_animation == null)
            FindParts();
        if (_animation == null)
            _animation = SceneObject.AddComponent<ClipPlayer>();
        var clip = new AnimationClip(description.AnimationName) { WrapMode = description.WrapMode };
        if (description.Find(GeneratedAnimationProperty.AnchoredPosition) is { } position && _rectTransform is { } rect)
        {
            Vector2 start = rect.AnchoredPosition;
            clip.SetCurves(
                "",
                Animated.AnchoredPosition,
                Make(0, start.X, position.EndValue.X, position.AffectX),
                Make(0, start.Y, position.EndValue.Y, position.AffectY)
            );
        }
        if (description.Find(GeneratedAnimationProperty.LocalRotation) is { } turn)
        {
            Vector3 start = Transform.LocalEulerAngles;
            Vector3 end = turn.EndValue;
            if (turn.UseDeltaAngle)
            {
                end =
                    start
                    + new Vector3(Maths.DeltaAngle(start.X, end.X), Maths.DeltaAngle(start.Y, end.Y), Maths.DeltaAngle(start.Z, end.Z));
            }
            clip.SetCurves(
                "",
                Animated.LocalEulerAngles,
                Make(1, start.X, end.X, turn.AffectX),
                Make(1, start.Y, end.Y, turn.AffectY),
                Make(1, start.Z, end.Z, turn.AffectZ)
            );
        }
        if (description.Find(GeneratedAnimationProperty.LocalScale) is { } scale)
        {
            Vector3 start = Transform.LocalScale;
            clip.SetCurves(
                "",
                Animated.LocalScale,
                Make(2, start.X, scale.EndValue.X, scale.AffectX),
                Make(2, start.Y, scale.EndValue.Y, scale.AffectY),
                Make(2, start.Z, start.Z, false)
            );
        }
        if (description.Find(GeneratedAnimationProperty.Color) is { } color && _graphic is { } graphic)
        {
            Color start = graphic.Color;
            Color end = color.EndColor;
            clip.SetCurves(
                "",
                Animated.Color,
                Make(3, start.R, end.R, true),
                Make(3, start.G, end.G, true),
                Make(3, start.B, end.B, true),
                Make(3, start.A, end.A, true)
            );
        }
        if (description.Find(GeneratedAnimationProperty.Sprite) is { } sprite && _image is { } image)
        {
            description.StartSprite = image.Sprite;
            if (sprite.Revert)
                image.Sprite = sprite.EndSprite;
        }
        _animation!.AddClip(clip, description.AnimationName);
        clip.Sample(SceneObject, 0f);

        AnimationCurve Make(int property, float start, float end, bool moves) => MakeCurve(description, property, start, end, moves);
    }

    private static AnimationCurve MakeCurve(GeneratedAnimation description, int property, float start, float end, bool moves)
    {
        AnimatedProperty settings = description.AnimatedProperties[property]!;
        if (!moves)
            return new AnimationCurve(new Keyframe(0f, start), new Keyframe(settings.AnimationDelay + settings.AnimationDuration, start));
        ReadOnlySpan<Keyframe> shape =
            settings.Curve == CurveType.CUSTOM && settings.CustomCurve is { } custom
                ? custom.Keys
                : GeneratedAnimationCurveTools.GetAnimationTypesFrameKeys(settings.Curve);
        // With ping-pong, both directions share the duration.
        float seconds = settings.AnimationDuration * (settings.PingPong ? 0.5f : 1f);
        float change = end - start;
        float slope = seconds > 0f ? change / seconds : 0f;
        var curve = new AnimationCurve();
        foreach (Keyframe key in shape)
            curve.AddKey(new Keyframe(key.Time * seconds, start + change * key.Value, key.InTangent * slope, key.OutTangent * slope));
        return GeneratedAnimationCurveTools.ApplyGeneratedAnimationSettingsToAnimationCurve(description, curve, property);
    }
}
