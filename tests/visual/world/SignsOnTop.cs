using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Visual.World;

/// <summary>A second camera that draws signs over the first camera's finished image. A sign behind the house stays hidden.</summary>
public sealed class SignsOnTop : VisualScene
{
    public override string Shows => "a sign in front of a house, drawn over all effects. The house still hides the sign behind it";

    public override void Build()
    {
        QualityProfiles.Apply(new SceneObject("Level"));
        Daylight.Create(38f, 60f);
        Add("Meadow", Shapes.Plane(200f, 200f), Paint(Palette.Grass, shine: 0f), default);
        Add("House", Shapes.Box(4f, 4f, 4f, 0.2f), Paint(Palette.Paper), new Vector3(0f, 2f, 0f));
        var sign = new Material(BuiltInShaders.Unlit) { Color = Color.Red };
        Add("Before", Shapes.Box(1f, 1f, 0.1f), sign, new Vector3(-1f, 2f, -4f)).Layer = SceneLayers.WorldUi;
        Add("Behind", Shapes.Box(1f, 1f, 0.1f), sign, new Vector3(1.4f, 2f, 4f)).Layer = SceneLayers.WorldUi;

        Camera camera = AddCamera(new Vector3(0f, 2f, -12f), new Vector3(0f, 2f, 0f));
        camera.CullingMask = ~(1 << SceneLayers.WorldUi);
        ZorvikCamera lead = Companion(camera.SceneObject);

        var holder = new SceneObject("Signs", typeof(Camera));
        holder.SetActive(false);
        holder.Transform.SetParent(camera.Transform, keepWorldPlace: false);
        Camera above = holder.GetComponent<Camera>()!;
        above.Depth = 1f;
        above.Clear = CameraClear.Nothing;
        above.CullingMask = 1 << SceneLayers.WorldUi;
        holder.AddComponent<ZorvikCameraFollower>().LeadCamera = lead;
        holder.SetActive(true);
        holder.AddComponent<Check>();
    }

    private static ZorvikCamera Companion(SceneObject eye)
    {
        eye.SetActive(false);
        var companion = eye.AddComponent<ZorvikCamera>();
        companion.Presence = PostEffectPresence.Required;
        eye.SetActive(true);
        return companion;
    }

    private sealed class Check : Component
    {
        private int _frame;

        protected override void OnFrame()
        {
            if (++_frame != 5)
                return;
            Texture picture = Screen.Capture();
            Expect("the sign before the house", new Vector3(-1f, 2f, -4f), isRed: true);
            Expect("the sign behind it", new Vector3(1.4f, 2f, 4f), isRed: false);

            void Expect(string what, Vector3 place, bool isRed)
            {
                Vector3 at = GetComponent<Camera>()!.WorldToViewportPoint(place);
                Color found = picture.GetPixel((int)(at.X * picture.Width), (int)(at.Y * picture.Height));
                if ((found == Color.Red) != isRed)
                    Log.Error($"The image is {found} at {what}");
            }
        }
    }
}
