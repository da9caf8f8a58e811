/*
 * Blends wheel textures from one pair to another in proportion to the distance driven. SetTarget
 * chooses the next pair, Advance turns speed and time into a fraction from 0 to 1, and Apply
 * writes the matching textures to a material. Apply changes no state of the transition, so one
 * transition can serve all the wheels of a car.
 */
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Transition between two textures of a car's wheels. Only progresses while the car drives.</summary>
/// <param name="transitionDistanceInMeter">Distance for a complete transition.</param>
public sealed class VehicleWheelDirtinessTransition(Dynamics dynamics, float transitionDistanceInMeter = 30f)
{
    // The current and the next textures. Null stands for the wheels' own ones.
    private MaterialTexturePair? _currentTextures;
    private MaterialTexturePair? _targetTextures;

    /// <summary>
    /// Metres since the last change of target. It may grow beyond the full distance, as only the
    /// fraction is clamped.
    /// </summary>
    private float _distanceTraveledInMeter;
    private float _transition;

    public bool IsTransiting => _transition is > 0f and < 1f;
    public MaterialTexturePair? GetClosestTextures => _transition < 0.5f ? _currentTextures : _targetTextures;

    public bool IsReverseTransition(MaterialTexturePair? target) => target?.Texture == _currentTextures?.Texture;

    /// <summary>Sets the next textures. Returning to the previous ones reverses the transition.</summary>
    public void SetTarget(MaterialTexturePair? target)
    {
        // Only the main textures are compared. Setting the same target every frame therefore keeps
        // the progress.
        if (target?.Texture == _targetTextures?.Texture)
            return;
        // Going back from B to A after 20 of 30 metres continues at 10 metres, now from B to A, so
        // A again has a third of the weight. After more than 30 metres the result is limited to 0.
        // This must run before _currentTextures is replaced, because the comparison reads it.
        _distanceTraveledInMeter = IsReverseTransition(target) ? MathF.Max(0f, transitionDistanceInMeter - _distanceTraveledInMeter) : 0f;
        // Only two pairs can be blended, so the closer one becomes the start. It has to be read
        // before the target is overwritten.
        _currentTextures = GetClosestTextures;
        _targetTextures = target;
    }

    public void Advance(float seconds)
    {
        // Driving backwards counts too. At 15 m/s, one second covers half of 30 metres.
        _distanceTraveledInMeter += MathF.Abs(dynamics.DisplayedLongitudinalVelocity) * seconds;
        _transition = Maths.Clamp01(_distanceTraveledInMeter / transitionDistanceInMeter);
    }

    public void Reset()
    {
        _distanceTraveledInMeter = 0f;
        _transition = 0f;
        _currentTextures = null;
        _targetTextures = null;
    }

    /// <param name="own">The wheel's clean textures.</param>
    public void Apply(Material wheel, MaterialTexturePair own)
    {
        if (IsTransiting)
        {
            GraphicsHelper.SetKeyword(Uniforms.BlendKeyword, true, wheel);
            wheel.SetFloat(Uniforms.BlendCoefficient, _transition);
            Wear(_currentTextures, Uniforms.MainTexture, Uniforms.BumpMap);
            Wear(_targetTextures, Uniforms.MainTexture2, Uniforms.BumpMap2);
            return;
        }
        MaterialTexturePair? shown = GetClosestTextures;
        // Skips the writes when the wheel already looks right. The keyword is tested as well,
        // because a wheel that was just blending still needs it switched off.
        if (!wheel.IsKeywordEnabled(Uniforms.BlendKeyword) && wheel.GetTexture(Uniforms.MainTexture) == (shown?.Texture ?? own.Texture))
            return;
        GraphicsHelper.SetKeyword(Uniforms.BlendKeyword, false, wheel);
        Wear(shown, Uniforms.MainTexture, Uniforms.BumpMap);

        void Wear(MaterialTexturePair? textures, PropertyId main, PropertyId bump)
        {
            // A null pair, or a pair that lacks this texture, falls back to the wheel's own.
            wheel.SetTexture(main, textures?.Texture ?? own.Texture);
            wheel.SetTexture(bump, textures?.BumpMap ?? own.BumpMap);
        }
    }

    internal static class Uniforms
    {
        public const string BlendKeyword = "TEXTURE_BLEND";
        public static readonly PropertyId MainTexture = "_MainTex";
        public static readonly PropertyId MainTexture2 = "_MainTex2";
        public static readonly PropertyId BumpMap = "_BumpMap";
        public static readonly PropertyId BumpMap2 = "_BumpMap2";
        public static readonly PropertyId BlendCoefficient = "_BlendCoefficient";
    }
}
