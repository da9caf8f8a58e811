using Zorvik.UI;

namespace Map;

// The visibility of the icon. Both the open menus and the camera's culling have to allow it.
public sealed partial class MapInfo
{
    private bool _visibilityMarker = true;

    public bool CanBeVisible { get; set; } = true;
    public bool CanBeInvisible { get; set; } = true;

    /// <summary>Whether the open menus show the place.</summary>
    public bool VisibilityMarker
    {
        get => _visibilityMarker;
        set
        {
            if (!value || CanBeVisible)
                _visibilityMarker = value;
        }
    }

    /// <summary>Whether the camera sees the place.</summary>
    public bool CullingVisibilityMarker { get; set; } = true;

    /// <summary>In metres, for camera culling.</summary>
    public float CullingSphereRadius { get; set; } = 2f;

    public bool Visible
    {
        get => DaridIcon is { } icon && icon != null && icon.SceneObject.ActiveSelf;
        set
        {
            if (value)
                AcquireIcon();
            if (DaridIcon == null)
                return;
            DaridIcon.SceneObject.SetActive(value);
            DaridIcon.Canvas3d?.SceneObject.SetActive(value);
            if (value || PoolSystem is not { } pool)
                return;
            UIMapDaridIcon freed = DaridIcon;
            freed.Release();
            DaridIcon = null;
            pool.FreeObject(freed);
        }
    }

    /// <summary>Destroys the icon instead of returning it to its pool.</summary>
    public void DestroyDaridIcon()
    {
        if (DaridIcon != null)
            Destroy(DaridIcon.SceneObject);
        DaridIcon = null;
    }

    /// <summary>Takes an icon from the pool and prepares it for this place.</summary>
    private void AcquireIcon()
    {
        if (DaridIcon != null || PoolSystem is not { } pool)
            return;
        UIMapDaridIcon icon = pool.GetFreeObject(this);
        icon.FollowedTransform = Transform;
        icon.Initialize(this, Map);
    }
}
