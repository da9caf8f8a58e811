/*
 * Creates particle effects and renderers for wheel marks, and registers each under a resource path
 * by which it can be loaded. Build adjusts some of what ParticleRecipes returns and passes it to
 * the local function Add, which applies the settings common to the effects and registers the
 * object. AddMarks does the same for the two kinds of marks, which differ only in path, colour and
 * gloss.
 */
using Zorvik.Assets.Cars;
using Zorvik.Assets.Effects;
using Zorvik.Common;
using Zorvik.Common.Particles;
using Zorvik.Graphics;

namespace Zorvik.Assets;

/// <summary>Particle effects of driving and damaged cars, and the marks that wheels leave on the ground.</summary>
internal sealed class DriveEffects : ContentPiece
{
    public const string Smoke = "Effects/TyreSmoke";
    public const string Gravel = "Effects/Gravel";
    public const string Grass = "Effects/Grass";
    public const string Sparks = "Effects/Sparks";
    public const string SkidMarks = "Effects/SkidMarks";
    public const string Furrows = "Effects/Furrows";
    public const string Splinters = "Effects/Splinters";

    // In seconds: the time until marks on the ground have faded, and the time during which a broken part throws off splinters.
    private const float MarksLife = 45f;
    private const float Breaking = 0.35f;

    public override void Build(ContentOutput content)
    {
        Add(Smoke, ParticleRecipes.TyreSmoke("Smoke", new Color(0.86f, 0.87f, 0.9f)), most: 46f);
        ParticleSystem gravel = ParticleRecipes.Dust("Gravel", Color.FromHex(0xCDB382));
        // The faster the car, the longer the cloud remains.
        gravel.SceneObject.AddComponent<ParticleModuleStartLifetimeBySpeed>()._interpolator = content.Data<Interpolator>(
            "Cloud of gravel",
            static life =>
            {
                // Speeds from 3 to 40 are mapped to lifetimes from 0.6 to 2.2, so a slow car
                // leaves only a brief puff.
                life.MinIncomingValue = 3f;
                life.MaxIncomingValue = 40f;
                life.OutcomeForMinIncome = 0.6f;
                life.OutcomeForMaxIncome = 2.2f;
            }
        );
        Add(Gravel, gravel, most: 70f);
        Add(Grass, ParticleRecipes.Grass("Grass", Color.Lerp(Palette.Grass, Palette.Leaf, 0.5f)), most: 140f);
        Add(Sparks, ParticleRecipes.Sparks("Sparks", Color.FromHex(0xFFC46B)), most: 160f);
        ParticleSystem splinters = ParticleRecipes.Dust("Splinters", Color.FromHex(0x2A2D34));
        // One burst rather than a stream: it emits for the Breaking time and then stops until
        // played again.
        splinters._loops = false;
        splinters._duration = Breaking;
        Add(Splinters, splinters, most: 220f);

        AddMarks(SkidMarks, Color.FromHex(0x101114, 0.75f), gloss: 0.3f);
        AddMarks(Furrows, Color.FromHex(0x4A3522, 0.85f), gloss: 0f);

        void AddMarks(string path, Color color, float gloss)
        {
            // Path.GetFileName keeps what follows the last slash, so Effects/SkidMarks gives a
            // material and an object named SkidMarks.
            var look = new Material(BuiltInShaders.Glass) { Name = Path.GetFileName(path), Color = color };
            look.SetFloat("_Gloss", gloss);
            look.SetFloat("_Shine", 0.04f);
            var marks = new SceneObject(look.Name).AddComponent<SkidmarksRenderer>();
            marks._material = look;
            // Taken from the material, so that the renderer's queue still agrees with it if the
            // shader above changes.
            marks._materialRenderQueue = look.Queue;
            marks._marksLifeTime = MarksLife;
            marks._marksFadeoutRatio = 0.4f;
            marks._maxMeshNumber = 12;
            marks._maxDistanceBetweenPoints = 1.5f;
            content.Resource(path, marks.SceneObject);
        }

        void Add(string path, ParticleSystem effect, float most)
        {
            // Activating the object emits nothing; the effect has to be played. The rate replaces
            // whatever the recipe set.
            effect._playsOnActivation = false;
            effect._rate = most;
            // Towards the rear and up.
            effect.Transform.LocalRotation = Quaternion.Euler(-28f, 180f, 0f);
            effect.SceneObject.Layer = SceneLayers.IgnoreReflection;
            content.Resource(path, effect.SceneObject);
        }
    }
}
