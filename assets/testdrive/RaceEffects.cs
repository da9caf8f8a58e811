using Vehicle;
using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>Tells each race which surface throws up what. Circuits and events may know better.</summary>
internal static class RaceEffects
{
    public static void AddTo(SceneObject level, ContentOutput content)
    {
        MaterialFxDescriptor paved = content.Data<MaterialFxDescriptor>("Paved", fx => fx._fxGroundDriftParticles = Take(DriveEffects.Smoke)),
            loose = content.Data<MaterialFxDescriptor>("Loose", fx => fx._fxGroundParticles = Take(DriveEffects.Gravel)),
            green = content.Data<MaterialFxDescriptor>("Green", fx => fx._fxGroundParticles = Take(DriveEffects.Grass)),
            hard = content.Data<MaterialFxDescriptor>("Hard", fx => fx._fxCollisionParticles = Take(DriveEffects.Sparks));

        SceneObject holder = level.Child("Effects");
        var effects = holder.Has<RaceFxManager>();
        effects._listMaterialFx =
        [
            For(TrackSurface.Asphalt, paved), For(TrackSurface.RunOff, paved), For(TrackSurface.Kerb, paved), For(TrackSurface.Gravel, loose),
            For(TrackSurface.Grass, green), For(TrackSurface.Steel, hard), For(TrackSurface.Concrete, hard),
        ];
        effects._skidmarksRenderer = holder.Has<SkidmarksRenderer>();
        effects._skidmarksRenderer._material = content.From<DriveEffects, Material>(DriveEffects.SkidMarks);
        effects._racingLineDrawOptions = content.Data<RacingLineDrawOptions>("Racing line");

        ParticleSystem Take(string path) => content.From<DriveEffects, SceneObject>(path).GetComponent<ParticleSystem>()!;
    }

    private static MaterialFxPair For(TrackSurface surface, MaterialFxDescriptor effects) => new() { _material = surface.Name, _groundFx = effects };
}
