using Zorvik.Assets.Cars;
using Zorvik.Assets.Effects;
using Zorvik.Driving;

namespace Zorvik.Assets;

/// <summary>What wheels throw up, the marks that they leave, and the shade under a car.</summary>
internal sealed class DriveEffects : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        Add(WheelEffects.Smoke, ParticleRecipes.TyreSmoke("Smoke", new Color(0.86f, 0.87f, 0.9f)));
        Add(WheelEffects.Gravel, ParticleRecipes.Dust("Gravel", Color.FromHex(0xCDB382)));
        Add(WheelEffects.Grass, ParticleRecipes.Grass("Grass", Color.Lerp(Palette.Grass, Palette.Leaf, 0.5f)));
        Add(WheelEffects.Sparks, ParticleRecipes.Sparks("Sparks", Color.FromHex(0xFFC46B)));
        var marks = new Material(BuiltInShaders.Glass) { Name = "Skid marks" };
        marks.SetFloat("_Gloss", 0.3f);
        marks.SetFloat("_Shine", 0.04f);
        content.Resource(SkidMarks.Look, marks);
        content.Resource(DrivenCar.Shade, CarShade.Build());

        void Add(string path, ParticleSystem effect)
        {
            (effect._playsOnActivation, effect._rate) = (false, 0f);
            content.Resource(path, effect.SceneObject);
        }
    }
}
