namespace Zorvik.Graphics;

/// <summary>Receives the events of every 3D camera in the scene.</summary>
public abstract class ICameraListener : GraphicsComponent
{
    private readonly List<IZorvikCamera> _cameras = [];

    public void LinkToCamera()
    {
        UnlinkToCamera();
        foreach (IZorvikCamera camera in IZorvikCamera.ActiveCameras)
            AddCameraInScene(camera);
    }

    public void UnlinkToCamera()
    {
        foreach (IZorvikCamera camera in _cameras)
            Unsubscribe(camera);
        _cameras.Clear();
    }

    public void AddCameraInScene(IZorvikCamera camera)
    {
        if (_cameras.Contains(camera))
            return;
        _cameras.Add(camera);
        camera.BeforeCullingCameraAction += BeforeCullingCamera;
        camera.BeforeRenderCameraAction += BeforeRenderCamera;
        camera.AfterRenderCameraAction += AfterRenderCamera;
        camera.RegisterCommandBufferAction += RegisterGrabBuffer;
    }

    public void RemoveCameraFromScene(IZorvikCamera camera)
    {
        if (_cameras.Remove(camera))
            Unsubscribe(camera);
    }

    /// <summary>Called before the camera determines what is visible.</summary>
    public virtual void BeforeCullingCamera(Camera camera) { }

    public virtual void BeforeRenderCamera(Camera camera) { }

    public virtual void AfterRenderCamera(Camera camera) { }

    /// <summary>
    /// Called before the camera renders. To get a copy of the current image, increase the counter. Shaders find the copy in "_ZorvikGrabBuffer".
    /// </summary>
    public virtual void RegisterGrabBuffer(Camera camera, ref int frameBufferEnquirer) { }

    protected override void OnEnable()
    {
        LinkToCamera();
        IZorvikCamera.OnAddCameraInScene += AddCameraInScene;
        IZorvikCamera.OnRemoveCameraFromScene += RemoveCameraFromScene;
    }

    protected override void OnDisable()
    {
        IZorvikCamera.OnAddCameraInScene -= AddCameraInScene;
        IZorvikCamera.OnRemoveCameraFromScene -= RemoveCameraFromScene;
        UnlinkToCamera();
    }

    private void Unsubscribe(IZorvikCamera camera)
    {
        camera.BeforeCullingCameraAction -= BeforeCullingCamera;
        camera.BeforeRenderCameraAction -= BeforeRenderCamera;
        camera.AfterRenderCameraAction -= AfterRenderCamera;
        camera.RegisterCommandBufferAction -= RegisterGrabBuffer;
    }
}
