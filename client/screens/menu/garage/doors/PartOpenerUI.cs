using Vehicle;
using Zorvik.UI;

namespace Zorvik.Vehicle;

/// <summary>Creates an icon for each handle of a car.</summary>
public sealed class PartOpenerUI : Component
{
    private const float IconOffset = 0.05f;

    [Authored]
    internal PartOpenerIcon _partOpenerIconTemplate = null!;

    /// <summary>If false, the icons are only shown while the statistics beside the car are expanded.</summary>
    [Authored]
    internal bool _showsIconsImmediately;

    private readonly List<PartOpenerIcon> _openerUIList = [];
    private Actor? _actor;

    public IReadOnlyList<PartOpenerIcon> Icons => _openerUIList;

    public void ShowIcons(bool isShown)
    {
        foreach (PartOpenerIcon icon in _openerUIList)
            if (isShown)
                icon.FadeIn();
            else
                icon.FadeOut();
    }

    protected override void OnEnable()
    {
        _actor = GetComponent<Actor>();
        if (_actor != null)
            _actor.HierarchyObjectInstantiated += AttachAll;
        else
            AttachAll();
        UIStatisticsMenuWorld.MenuExpandedEvent += ShowIcons;
    }

    protected override void OnDisable()
    {
        UIStatisticsMenuWorld.MenuExpandedEvent -= ShowIcons;
        if (_actor != null)
            _actor.HierarchyObjectInstantiated -= AttachAll;
        _actor = null;
        foreach (PartOpenerIcon icon in _openerUIList)
            if (icon != null)
                Destroy(icon.SceneObject);
        _openerUIList.Clear();
    }

    private void AttachAll()
    {
        foreach (PartOpener opener in GetComponentsInChildren<PartOpener>(includeInactive: true))
            if (opener.HandleCollider is { } handle)
                Attach(opener, handle);
        if (_showsIconsImmediately)
            ShowIcons(true);
    }

    /// <summary>Attaches an icon to a handle. The icon's forward axis points into the car.</summary>
    private void Attach(PartOpener opener, Collider handle)
    {
        PartOpenerIcon icon = Clone(_partOpenerIconTemplate, handle.Transform);
        icon.SceneObject.SetActive(true);
        icon.SetPartOpener(opener);
        (Vector3 aside, Quaternion turn) = opener.Part switch
        {
            PartOpener.OpenablePart.LeftDoor => (Vector3.Left, Quaternion.Euler(0f, 90f, 0f)),
            PartOpener.OpenablePart.RightDoor => (Vector3.Right, Quaternion.Euler(0f, -90f, 0f)),
            PartOpener.OpenablePart.EngineHood => (Vector3.Up, Quaternion.Euler(90f, 0f, 0f)),
            _ => throw new NotImplementedException($"{opener.Part}"),
        };
        icon.Fade = opener.Part != PartOpener.OpenablePart.EngineHood;
        icon.Transform.SetPositionAndRotation(
            handle.Transform.Position + opener.Transform.TransformDirection(aside) * IconOffset,
            opener.Transform.Rotation * turn
        );
        _openerUIList.Add(icon);
    }
}
