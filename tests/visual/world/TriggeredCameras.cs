/*
 * Sets up two independent tests in one scene: a ball that rolls through camera triggers, and a
 * splash screen in front of it. The ball moves by its velocity alone, while each trigger holds a
 * camera a little further along the road. Objects whose components need references are built
 * inactive and activated once their fields are set. The title steps show and hide themselves and
 * tell the splash screen through a routine how long they last.
 */
using System.Collections;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Visual.World;

/// <summary>Tests titles and cameras beside the road without the rest of the game. The cameras film a passing ball.</summary>
public sealed class TriggeredCameras : VisualScene
{
    private const float Speed = 14f;
    /// <summary>
    /// Half the length of the road, which reaches from -160 to 160 in Z. The ball starts at -80.
    /// </summary>
    private const float Length = 160f;

    public override string Shows => "two titles that fade out, then a ball on a road, seen from the camera for its part of the road";
    /// <summary>
    /// At 14 m/s, the ball covers 126 m in this time and is near Z = 46, between the centres of the
    /// third trigger at 20 and the fourth at 50.
    /// </summary>
    public override float ScreenshotTime => 9f;

    public override void Build()
    {
        // The top of the ground is at -0.05, exactly at the underside of the road, so the road's
        // surface stays visible.
        Add("Ground", Shapes.Box(400f, 1f, 400f), Paint(Palette.Grass), Vector3.Down * 0.55f);
        Add("Road", Shapes.Box(8f, 0.1f, 2f * Length), Paint(Palette.Asphalt), Vector3.Zero);
        Daylight.Create(40f, 130f).Apply();

        SceneObject ball = Add("Ball", Shapes.Sphere(1f), Paint(Palette.Signal), new Vector3(0f, 1f, -Length * 0.5f));
        ball.Tag = "Player";
        var body = ball.AddComponent<RigidBody>();
        // Without gravity the ball stays at a height of 1, which is also the height of the trigger
        // centres.
        body.UsesGravity = false;
        body.Velocity = new Vector3(0f, 0f, Speed);
        ball.AddComponent<SphereCollider>();

        var scene = new SceneObject("Scene");
        scene.SetActive(false);
        var cameras = scene.AddComponent<TempSceneManager>();
        cameras._target = ball.Transform;
        cameras._firstCamera = AddEye(new Vector3(16f, 7f, -Length * 0.5f - 20f));
        cameras._firstCamera.SceneObject.AddComponent<Follows>().Target = ball.Transform;
        scene.SetActive(true);
        // The triggers are at -40, -10, 20 and 50 in Z, and their cameras alternate between left
        // and right, beginning on the left.
        for (int i = 0; i < 4; i++)
            AddTrigger(new Vector3(0f, 1f, -Length * 0.25f + i * 30f), isLeft: i % 2 == 0);
        AddTitles();
    }

    private static Camera AddEye(Vector3 place)
    {
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag };
        eye.Transform.Position = place;
        eye.AddComponent<SunShadows>();
        return eye.AddComponent<Camera>();
    }

    private static void AddTrigger(Vector3 place, bool isLeft)
    {
        var holder = new SceneObject("Trigger");
        holder.SetActive(false);
        holder.Transform.Position = place;
        var trigger = holder.AddComponent<CameraTrigger>();
        trigger.Size = new Vector3(8f, 4f, 6f);
        trigger._lookAt = true;
        trigger._zoom = isLeft;
        trigger._minFov = 70f;
        // The road is 8 m wide, so a camera 7 m from its middle stands 3 m off the edge. It is 14
        // m ahead of the trigger's centre and sees the ball approach.
        trigger._camera = AddEye(place + new Vector3(isLeft ? -7f : 7f, 1.5f, 14f));
        trigger._camera.FieldOfView = 45f;
        holder.SetActive(true);
    }

    private static void AddTitles()
    {
        Canvas screen = UiKit.Screen("Titles");
        // Stays inactive until the steps and the fade block are assigned at the end.
        screen.SceneObject.SetActive(false);
        var splash = screen.SceneObject.AddComponent<SplashScreen>();
        splash._steps =
        [
            AddTitle(screen, "Kivo"),
            screen.SceneObject.AddComponent<SwitchVideoPlayer>(),
            AddTitle(screen, "presents a ball"),
        ];
        splash._fadeBlock = UiKit.Shape(screen, null, UiStyle.Ink, "Block").Fill();
        splash._warmingTime = 0.3f;
        splash._interStepDuration = 0.2f;
        screen.SceneObject.SetActive(true);
    }

    private static Title AddTitle(Component screen, string text)
    {
        // The text is a child of the ground, so a title shows or hides both by switching one
        // object.
        Image ground = UiKit.Shape(screen, null, UiStyle.Ink, text).Fill();
        UiKit.Text(ground, UiStyle.Title, text, alignment: UiAnchor.MiddleCenter).Fill();
        return ground.SceneObject.AddComponent<Title>();
    }

    private sealed class Title : Engine.Component, ISplashscreenStep
    {
        /// <summary>
        /// Each read creates a new enumerator, so a step can run again from its beginning.
        /// </summary>
        public IEnumerator UpdateRoutine
        {
            get { yield return new WaitSeconds(0.8f); }
        }

        public void Play() => SceneObject.SetActive(true);

        public void Stop() => SceneObject.SetActive(false);
    }

    private sealed class Follows : Engine.Component
    {
        /// <summary>
        /// Must be set before the first frame, because OnFrame reads it without a check.
        /// </summary>
        public Transform Target { get; set; } = null!;

        protected override void OnFrame() => Transform.LookAt(Target.Position);
    }
}
