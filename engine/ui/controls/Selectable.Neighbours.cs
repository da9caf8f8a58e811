namespace Engine;

public partial class Selectable
{
    /// <summary>
    /// How far a control ahead may overlap this control in the direction of the move, as a fraction of half this control's size. Controls that
    /// overlap more lie beside this control.
    /// </summary>
    private const float MaxOverlap = 0.5f;

    /// <summary>Weight of the sideways distance from another control's edge to its centre. The distance up to the edge counts fully.</summary>
    private const float OffsetWeight = 0.25f;

    /// <summary>Minimum vertical overlap of two controls in the same row, as a fraction of the smaller height.</summary>
    private const float MinSharedFraction = 0.25f;

    /// <summary>Weight of the sideways gap between two controls, relative to the distance ahead.</summary>
    private const float SidewaysWeight = 2f;

    /// <summary>Weight of the sideways distance between the centres. Only decides between controls that are equally close.</summary>
    private const float TieBreakWeight = 0.01f;

    /// <summary>
    /// Where another control lies, seen in the direction of the move. Navigation prefers higher values. <see cref="Place.Beyond"/> is only used for
    /// moves to the left or right, and means another row.
    /// </summary>
    private enum Place
    {
        None,
        Beside,
        Beyond,
        Straight,
    }

    public virtual void OnMove(AxisEventData data)
    {
        Selectable? next = data.Direction switch
        {
            MoveDirection.Left => FindSelectableOnLeft(),
            MoveDirection.Right => FindSelectableOnRight(),
            MoveDirection.Up => FindSelectableOnUp(),
            MoveDirection.Down => FindSelectableOnDown(),
            _ => null,
        };
        if (next == null || !next.IsActiveAndEnabled)
            return;
        data.Use();
        data.System?.Select(next.SceneObject, data);
    }

    public virtual Selectable? FindSelectableOnLeft() => Find(_navigation.SelectOnLeft, NavigationMode.Horizontal, Vector3.Left);

    public virtual Selectable? FindSelectableOnRight() => Find(_navigation.SelectOnRight, NavigationMode.Horizontal, Vector3.Right);

    public virtual Selectable? FindSelectableOnUp() => Find(_navigation.SelectOnUp, NavigationMode.Vertical, Vector3.Up);

    public virtual Selectable? FindSelectableOnDown() => Find(_navigation.SelectOnDown, NavigationMode.Vertical, Vector3.Down);

    /// <summary>Returns the best control to select in a world direction. To the left and right, controls in the same row are preferred.</summary>
    public Selectable? FindSelectable(Vector3 direction)
    {
        direction = direction.Normalized;
        Vector3 from = EdgeOf(this, direction);
        Vector3 across = Vector3.Cross(direction, Transform.Forward);
        Transform? border = EventSystem.Current?.NavigationRoot;
        if (border == null || !Transform.IsChildOf(border))
            border = null;
        bool isLevel = MathF.Abs(direction.X) > MathF.Abs(direction.Y);
        Transform? row = isLevel ? GetComponentInParent<SideBorder>()?.Transform : null;
        float overlap = Vector3.Dot(direction, from - Transform.TransformPoint(UiRect.Rect.Center)) * MaxOverlap;
        (float From, float To) own = SpanOf(this, across);
        Selectable? best = null;
        (Place, float) bestPlace = default;
        for (int i = 0; i < _all.Count; i++)
        {
            Selectable other = _all[i];
            if (ReferenceEquals(other, this) || other._navigation.Mode == NavigationMode.None || !other.IsInteractable())
                continue;
            Vector3 way = other.Transform.TransformPoint(other.UiRect.Rect.Center) - from;
            float ahead = Vector3.Dot(direction, way);
            if (ahead <= 0f)
                continue;
            float gap = Vector3.Dot(direction, EdgeOf(other, -direction) - from);
            Vector3 off = way - ahead * direction;
            (float From, float To) span = SpanOf(other, across);
            float apart = MathF.Max(0f, MathF.Max(own.From, span.From) - MathF.Min(own.To, span.To));
            (Place, float) place =
                gap < -overlap ? (Place.Beside, Rate(other, ahead, off))
                : isLevel && !IsShared(own, span) ? (Place.Beyond, Rate(other, ahead, off))
                : (Place.Straight, -gap - SidewaysWeight * apart - TieBreakWeight * off.Length);
            if (
                place.CompareTo(bestPlace) <= 0
                || (border is not null && !other.Transform.IsChildOf(border))
                || (row is not null && !other.Transform.IsChildOf(row))
            )
                continue;
            bestPlace = place;
            best = other;
        }
        return best;
    }

    private Selectable? Find(Selectable? named, NavigationMode axis, Vector3 direction)
    {
        if (_navigation.Mode == NavigationMode.Explicit)
            return named.Alive;
        bool isOpen = _navigation.Mode == NavigationMode.Automatic || _navigation.Mode == axis;
        return isOpen ? FindSelectable(Transform.Rotation * direction) : null;
    }

    private static float Rate(Selectable other, float ahead, Vector3 off)
    {
        float aside = GetSidewaysDistance(other, off);
        return ahead / (ahead * ahead + aside * aside);
    }

    /// <summary>Returns the extent of a control along an axis.</summary>
    private static (float From, float To) SpanOf(Selectable control, Vector3 across) =>
        (Vector3.Dot(across, EdgeOf(control, -across)), Vector3.Dot(across, EdgeOf(control, across)));

    private static bool IsShared((float From, float To) one, (float From, float To) other) =>
        MathF.Min(one.To, other.To) - MathF.Max(one.From, other.From)
        > MinSharedFraction * MathF.Min(one.To - one.From, other.To - other.From);

    /// <summary>Returns the sideways distance of a control, with less weight for the part inside the control.</summary>
    /// <param name="way">The offset to the control's centre, across the direction.</param>
    private static float GetSidewaysDistance(Selectable other, Vector3 way)
    {
        float length = way.Length;
        if (length <= 0f)
            return 0f;
        UiRect rect = other.UiRect;
        Vector3 side =
            rect.TransformPoint(EdgePoint(rect, rect.InverseTransformDirection(way / length))) - rect.TransformPoint(rect.Rect.Center);
        float reach = MathF.Min(side.Length, length);
        return length - reach + OffsetWeight * reach;
    }

    private static Vector3 EdgeOf(Selectable control, Vector3 direction) =>
        control.Transform.TransformPoint(EdgePoint(control.UiRect, control.Transform.InverseTransformDirection(direction)));

    private static Vector3 EdgePoint(UiRect rect, Vector2 direction)
    {
        if (direction.SquareLength > 0f)
            direction /= MathF.Max(MathF.Abs(direction.X), MathF.Abs(direction.Y));
        return rect.Rect.Center + rect.Size * direction * 0.5f;
    }
}
