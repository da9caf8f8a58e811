using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Ui;
using Zorvik.Racing.Rendering;

namespace Zorvik.Assets;

/// <summary>Adds the effects of a race: particles and tyre marks by surface, the racing line, and the transparency of ghosts.</summary>
internal static class RaceEffects
{
    /// <summary>The distance up to which ghosts are transparent, in metres.</summary>
    private const float MaxGhostDistance = 300f;

    public static void AddTo(SceneObject level, ContentOutput content)
    {
        MaterialFxDescriptor paved = content.Data<MaterialFxDescriptor>("Paved", fx =>
            fx._fxGroundDriftParticles = Take(DriveEffects.Smoke)
        );
        MaterialFxDescriptor loose = content.Data<MaterialFxDescriptor>("Loose", fx => fx._fxGroundParticles = Take(DriveEffects.Gravel));
        MaterialFxDescriptor green = content.Data<MaterialFxDescriptor>("Green", fx => fx._fxGroundParticles = Take(DriveEffects.Grass));
        MaterialFxDescriptor hard = content.Data<MaterialFxDescriptor>("Hard", fx => fx._fxCollisionParticles = Take(DriveEffects.Sparks));

        SceneObject holder = level.Child("Effects");
        var effects = holder.GetOrAdd<RaceFxManager>();
        effects._listMaterialFx =
        [
            For(TrackSurface.Asphalt, paved),
            For(TrackSurface.RunOff, paved),
            For(TrackSurface.Kerb, paved),
            For(TrackSurface.Gravel, loose),
            For(TrackSurface.Grass, green),
            For(TrackSurface.Steel, hard),
            For(TrackSurface.Concrete, hard),
        ];
        effects._listMaterialWheelTexture = WheelDirt.All(content);
        effects._skidmarksRenderer = Marks(DriveEffects.SkidMarks);
        effects._offRoadSkidmarksRenderer = Marks(DriveEffects.Furrows);
        effects._brokenPartParticleSystem = Take(DriveEffects.Splinters);
        effects._racingLineDrawOptions = GuideLine(content);
        GhostRenderSettings ghosts = holder.GetOrAdd<GhostRenderManager>()._ghostRenderSettings;
        // A ghost must be recognizable as such even far ahead.
        ghosts._farOpaqueDistance = MaxGhostDistance;
        ghosts._ghostFade = GhostFadeMode.Quintic;

        SkidmarksRenderer Marks(string path) => content.From<DriveEffects, SceneObject>(path).GetComponent<SkidmarksRenderer>()!;
        ParticleSystem Take(string path) => content.From<DriveEffects, SceneObject>(path).GetComponent<ParticleSystem>()!;
    }

    private static MaterialFxPair For(TrackSurface surface, MaterialFxDescriptor effects) =>
        new() { _material = surface.Name, _groundFx = effects };

    /// <summary>Creates the racing line: green where the car needn't brake, red where it must brake, and yellow in between.</summary>
    private static RacingLineDrawOptions GuideLine(ContentOutput content) =>
        content.Data<RacingLineDrawOptions>("Racing line", static line =>
        {
            line._mode = RacingLineDrawMode.Colored2d;
            line._meshMaterial = new Material(BuiltInShaders.UnlitTransparent) { Name = "Racing line", MainTexture = Strip() };
            line._colorCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
            // Lighter than the same colours in the menus, because the road is dark.
            line._colorGood = new(0.3f, 1f, 0.55f);
            line._colorInter = new(1f, 0.85f, 0.25f);
            line._colorWrong = new(1f, 0.28f, 0.2f);
            // The same colour as in the settings.
            line._singleColor = UiStyle.Sky;
            // About as wide as the car's body. The car would hide a narrower line, also in the cockpit view.
            line._imageWidth = 1.5f;
            line._meshHeightOffsetBegin = 0.05f;
            line._meshHeightOffsetEnd = 0.12f;
            line._fadeBeginDist = 2f;
            line._fadeEndDist = 7f;
            // The 3D mode raises the strips in braking zones. Short strips don't hide the cars ahead.
            line._imageLength = 0.55f;
            line._imageInterval = 0.7f;
        });

    /// <summary>
    /// Draws a strip of the racing line. The 3D mode raises its far edge in braking zones. This edge is transparent, so that the strips don't hide
    /// each other.
    /// </summary>
    private static Texture Strip()
    {
        Texture strip = Picture.Compute("Strip of the racing line", 4, 32, static (_, far) => Color.White.WithAlpha(0.7f * (1f - far)));
        strip.Wrap = WrapMode2D.Clamp;
        return strip;
    }
}
