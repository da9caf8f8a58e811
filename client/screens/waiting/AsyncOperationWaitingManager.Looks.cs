// The display of the indicators.
public sealed partial class AsyncOperationWaitingManager
{
    private const float ShadeAlpha = 0.25f;
    private const float DisabledAlpha = 0.25f;

    private void Show(AsyncOperationWaiting waiter)
    {
        // From here on RemoveWaiter calls Hide for this indicator instead of just taking it out of
        // the queue.
        waiter.IsInit = true;
        // If the target was destroyed while the indicator was queued, the icon goes on the
        // background, and SetIconPosition then treats it as an overlay.
        waiter.LoadingIcon = Clone(_loadingImageTemplate, waiter.TargetTransform.Alive ?? _background.Transform);
        var place = (UiRect)waiter.LoadingIcon.Transform;
        place.Pivot = new Vector2(0.5f, 0.5f);
        place.LocalScale = Vector3.One;
        SetIconPosition(waiter, place);

        // Index i here belongs to button i of ButtonsToDisable; SetButtons relies on that.
        waiter.ButtonsCanvasGroup = Array.ConvertAll(waiter.ButtonsToDisable ?? [], static button =>
            button.GetComponent<CanvasGroup>() ?? button.SceneObject.AddComponent<CanvasGroup>()
        );
        SetButtons(waiter, areUsable: false);
    }

    private void Hide(AsyncOperationWaiting waiter)
    {
        if (waiter.LoadingIcon != null)
            Destroy(waiter.LoadingIcon.SceneObject);
        SetButtons(waiter, areUsable: true);
    }

    private void SetIconPosition(AsyncOperationWaiting waiter, UiRect icon)
    {
        bool isOverlay = waiter.TargetTransform == null;
        Vector2 corner = (isOverlay ? waiter.IconPosition : IconPosition.Center) switch
        {
            IconPosition.TopRight => new Vector2(1f, 1f),
            IconPosition.TopLeft => new Vector2(0f, 1f),
            IconPosition.BottomRight => new Vector2(1f, 0f),
            IconPosition.BottomLeft => new Vector2(0f, 0f),
            _ => new Vector2(0.5f, 0.5f),
        };
        // The offset moves the centred pivot half an icon inwards from the corner. For TopRight
        // and a 100 by 100 icon it is (0.5 - 1) * 100 = -50 on both axes, so the icon's edges
        // touch its parent's; for the centre it is zero.
        icon.Set(corner, corner, (new Vector2(0.5f, 0.5f) - corner) * icon.Size, icon.Size);
        // The list is indexed by the enum's value, so TopRight reads entry 1; a list that is too
        // short leaves the default position.
        if (isOverlay && _overridenAnchors.ElementAtOrDefault((int)waiter.IconPosition) is { } anchor && anchor != null)
            icon.Position = anchor.Position;
        icon.SceneObject.SetActive(!isOverlay || waiter.IconPosition != IconPosition.Invisible);
    }

    private void ShowBackground()
    {
        bool isModal = false;
        bool isDimmed = false;
        foreach (AsyncOperationWaiting waiter in _currentAsyncOperationWaiters)
        {
            isModal = isModal || waiter.IsModal;
            isDimmed = isDimmed || waiter.UseAlpha;
        }
        // Queued indicators are in both lists, so the difference counts those displayed: 3 with 2
        // queued shows the canvas, 2 with 2 queued doesn't.
        bool isShown = _currentAsyncOperationWaiters.Count > _queueToInit.Count;
        if (_canvas != null)
            _canvas.SceneObject.SetActive(isShown);
        if (_camera != null)
            _camera.SceneObject.SetActive(isShown);
        if (_background == null)
            return;
        _background.Color = Color.Black.WithAlpha(isDimmed ? ShadeAlpha : 0f);
        if (_background.GetComponent<CanvasGroup>() is { } group)
            group.BlocksRays = isModal;
    }

    private static void SetButtons(AsyncOperationWaiting waiter, bool areUsable)
    {
        // Without an array the comparison with null is false, so the loop doesn't run.
        for (int i = 0; i < waiter.ButtonsCanvasGroup?.Length; i++)
        {
            if (waiter.ButtonsCanvasGroup[i] != null)
                waiter.ButtonsCanvasGroup[i].Alpha = areUsable ? 1f : DisabledAlpha;
            if (waiter.ButtonsToDisable![i] != null)
                waiter.ButtonsToDisable[i].Interactable = areUsable;
        }
    }
}
