/*
 * Puts the menu for choosing a save on the menu stack as a modal context and manages the depth of
 * its camera. Being pushed or gaining focus records the depth and raises the camera where needed;
 * removal or loss of focus goes back to the recorded depth. The two steps share one field, so a
 * reset relies on an earlier adjustment.
 */
using Zorvik.UI;

/// <summary>Shows the menu for choosing between two saves, above all other menus.</summary>
public sealed class MenuContextSharingAccount : MenuContext
{
    private float _initialMenuDepth = -1f;

    public MenuContextSharingAccount(SharingAccountMenu? handler)
        : base(handler, null, ContextFlags.Backable | ContextFlags.UseMenu) => (_IsModal, IsBackable) = (true, false);

    private SharingAccountMenu? Menu => Handler as SharingAccountMenu;

    public override void OnContextPushed()
    {
        Menu?.Show();
        AdjustMenuDepth();
        base.OnContextPushed();
    }

    public override void OnRemove()
    {
        ResetMenuDepth(null);
        base.OnRemove();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        AdjustMenuDepth();
        base.OnMenuHasFocus(focusInfos);
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        ResetMenuDepth(focusInfos.FocusedContext);
        base.OnMenuLostFocus(focusInfos);
    }

    /// <summary>
    /// Cancel closes the explanation if it is open. Otherwise it acts like the button for not
    /// connecting, which still asks for confirmation.
    /// </summary>
    public override void OnCancel(EventData? data)
    {
        data?.Use();
        if (Menu is { IsInfoShown: true })
            Menu.OnInformationsOkButtonPressed();
        else
            Menu?.OnDontConnectButtonPressed();
    }

    /// <summary>Returns the camera that draws a menu, or null if there is none.</summary>
    private static Camera? CameraOf(BaseUIHandler? handler) =>
        handler is IMenu { Canvas: { } canvas } && canvas.Mode != CanvasMode.Overlay && canvas.Camera != null ? canvas.Camera : null;

    /// <summary>
    /// With this camera at depth 5 and the highest at 8, it moves to 9. If its own depth is already
    /// the highest, it stays.
    /// </summary>
    private void AdjustMenuDepth()
    {
        if (CameraOf(Menu) is not { } camera)
            return;
        _initialMenuDepth = camera.Depth;
        float highest = MenuContextManager
            .GetAllContexts()
            .Select(static context => CameraOf(context.Handler)?.Depth ?? float.MinValue)
            .DefaultIfEmpty(float.MinValue)
            .Max();
        if (highest > float.MinValue && highest != camera.Depth)
            camera.Depth = highest + 1f;
    }

    /// <summary>
    /// Keeps the depth if the newly focused context has no handler or its camera is drawn higher.
    /// Removal passes null, which skips that test.
    /// </summary>
    private void ResetMenuDepth(MenuContext? lastContext)
    {
        if (CameraOf(Menu) is not { } camera)
            return;
        if (
            lastContext is not null
            && !ReferenceEquals(lastContext, this)
            && (lastContext.Handler is null || CameraOf(lastContext.Handler)?.Depth > camera.Depth)
        )
            return;
        camera.Depth = _initialMenuDepth;
    }
}
