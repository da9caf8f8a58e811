using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Startup;

/// <summary>Creates the scene of a mode. The game expects a single root object with the scene's name.</summary>
public static class LevelRoot
{
    public static SceneObject Make<TMode>(string scene)
        where TMode : IGameMode
    {
        return new(scene, typeof(LevelBehaviour), typeof(TMode));
    }

    public static Canvas Screen(SceneObject level, int order = 0)
    {
        Canvas screen = UiKit.Screen("Screen", order);
        screen.Transform.SetParent(level.Transform, keepWorldPlace: false);
        return screen;
    }

    /// <summary>Adds a camera for modes that only show screens.</summary>
    public static Camera PlainCamera(SceneObject level)
    {
        var eye = new SceneObject("Camera", typeof(Camera));
        eye.Transform.SetParent(level.Transform, keepWorldPlace: false);
        Camera camera = eye.GetComponent<Camera>()!;
        camera.Clear = CameraClear.Color;
        camera.BackgroundColor = UiStyle.Ink;
        camera.CullingMask = 0;
        return camera;
    }
}
