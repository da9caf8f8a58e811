using Zorvik.Assets.Cars;
using Zorvik.Assets.Effects;
using Zorvik.Driving;
using Zorvik.Graphics;

namespace Zorvik.Assets;

/// <summary>What wheels throw up, and the marks that they leave.</summary>
internal sealed class DriveEffects : ContentPiece
{
    public const string Smoke = "Effects/TyreSmoke", Gravel = "Effects/Gravel", Grass = "Effects/Grass", Sparks = "Effects/Sparks",
        SkidMarks = "Effects/SkidMarks";

    public override void Build(ContentOutput content)
    {
        Add(Smoke, ParticleRecipes.TyreSmoke("Smoke", new Color(0.86f, 0.87f, 0.9f)), most: 46f);
        Add(Gravel, ParticleRecipes.Dust("Gravel", Color.FromHex(0xCDB382)), most: 70f);
        Add(Grass, ParticleRecipes.Grass("Grass", Color.Lerp(Palette.Grass, Palette.Leaf, 0.5f)), most: 140f);
        Add(Sparks, ParticleRecipes.Sparks("Sparks", Color.FromHex(0xFFC46B)), most: 160f);
        var marks = new Material(BuiltInShaders.Glass) { Name = "Skid marks" };
        marks.SetFloat("_Gloss", 0.3f);
        marks.SetFloat("_Shine", 0.04f);
        content.Resource(SkidMarks, marks);

        void Add(string path, ParticleSystem effect, float most)
        {
            (effect._playsOnActivation, effect._rate) = (false, most);
            effect.SceneObject.Layer = SceneLayers.IgnoreReflection;
            content.Resource(path, effect.SceneObject);
        }
    }
}
