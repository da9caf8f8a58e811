/*
 * Colours an existing list of images from a current and a wanted count. SetProgress asks
 * PointProgress.GetPointColor for each index and applies the answer through SetColor; it neither
 * adds nor removes images, so the list alone sets the number of points.
 */
namespace Zorvik.UI;

/// <summary>Displays a value by colouring a row of points.</summary>
public sealed class MultiPointProgressBar : UiBehaviour
{
    [Authored]
    internal List<Image> _pointImages = [];

    [Authored]
    internal Color _currentColor = Color.Blue;

    [Authored]
    internal Color _emptyColor = Color.White;

    [Authored]
    internal Color _addedPointsColor = Color.Green;

    [Authored]
    internal Color _removedPointsColor = Color.Red;

    public List<Image> PointImages
    {
        get => _pointImages;
        // Keeps the given list itself, so later changes to it also change MaxPoints. The images
        // get their colours at the next SetProgress.
        set => _pointImages = value;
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

    public int MaxPoints => _pointImages.Count;

    public void SetProgress(int currentCount, int wantedCount)
    {
        for (int i = 0; i < MaxPoints; i++)
        {
            SetColor(
                i,
                PointProgress.GetPointColor(
                    i,
                    currentCount,
                    wantedCount,
                    _currentColor,
                    _addedPointsColor,
                    _removedPointsColor,
                    _emptyColor
                )
            );
        }
    }

    /// <summary>
    /// The index follows the order of the list and must be from 0 to MaxPoints - 1.
    /// </summary>
    public void SetColor(int pointIndex, Color color) => _pointImages[pointIndex].Color = color;
}
