/*
 * Keeps a row of point images at the requested length and colours each one from a current and a
 * wanted count. SetProgress first has PointProgress.Resize bring the list to maxCount, using the
 * template and the parent, then asks PointProgress.GetPointColor for the colour of each index. The
 * colour properties only store values, which show at the next SetProgress.
 */
namespace Zorvik.UI;

/// <summary>Displays a value as a row of points. Marks the points that another value would add or remove.</summary>
public sealed class DynamicPointProgressBar : UiBehaviour
{
    [Authored]
    internal UiRect? _pointsParent;

    [Authored]
    internal Image? _pointImageTemplate;

    [Authored]
    internal Color _currentColor = Color.White;

    [Authored]
    internal Color _emptyColor = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Color _addedPointsColor = Color.Green;

    [Authored]
    internal Color _removedPointsColor = Color.Red;

    private readonly List<Image> _currentPointImages = [];

    public UiRect? PointsParent
    {
        get => _pointsParent;
        set => _pointsParent = value;
    }

    public Image? PointImageTemplate
    {
        get => _pointImageTemplate;
        set => _pointImageTemplate = value;
    }

    public Color CurrentColor
    {
        get => _currentColor;
        set => _currentColor = value;
    }

    public Color EmptyColor
    {
        get => _emptyColor;
        set => _emptyColor = value;
    }

    public Color AddedPointsColor
    {
        get => _addedPointsColor;
        set => _addedPointsColor = value;
    }

    public Color RemovedPointsColor
    {
        get => _removedPointsColor;
        set => _removedPointsColor = value;
    }

    /// <summary>
    /// Follows the last SetProgress call and is 0 before the first one.
    /// </summary>
    public int MaxPoints => _currentPointImages.Count;

    public void SetProgress(int currentCount, int wantedCount, int maxCount)
    {
        // Without a living parent object, the points go under this object.
        Transform parent = _pointsParent.Alive ?? Transform;
        PointProgress.Resize(_currentPointImages, maxCount, _pointImageTemplate, parent);
        for (int i = 0; i < MaxPoints; i++)
        {
            Color color = PointProgress.GetPointColor(
                i,
                currentCount,
                wantedCount,
                _currentColor,
                _addedPointsColor,
                _removedPointsColor,
                _emptyColor
            );
            SetColor(i, color);
        }
    }

    /// <summary>
    /// The index must be from 0 to MaxPoints - 1. The next SetProgress overwrites the colour.
    /// </summary>
    public void SetColor(int pointIndex, Color color) => _currentPointImages[pointIndex].Color = color;

    /// <summary>
    /// A length of 0 needs no new points, so no template is passed.
    /// </summary>
    protected override void OnDestroy() => PointProgress.Resize(_currentPointImages, 0, null, Transform);
}
