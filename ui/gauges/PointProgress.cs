namespace Zorvik.UI;

/// <summary>Helps to display a value as a row of points: creates their images and selects their colours.</summary>
internal static class PointProgress
{
    public static Color GetPointColor(int point, int current, int target, Color stays, Color comes, Color goes, Color empty)
    {
        if (point < current)
            return point < target ? stays : goes;
        return point < target ? comes : empty;
    }

    /// <summary>Adds or removes points to match a count. The last ones are removed first.</summary>
    public static void Resize(List<Image> points, int count, Image? template, Transform parent, Action<Image>? made = null)
    {
        count = Math.Max(count, 0);
        while (points.Count > count)
        {
            if (points[^1] != null)
                EngineObject.DestroyNow(points[^1].SceneObject);
            points.RemoveAt(points.Count - 1);
        }
        while (points.Count < count)
        {
            Image point;
            if (template != null)
            {
                point = EngineObject.Clone(template, parent);
                point.SceneObject.SetActive(true);
            }
            else
            {
                point = new SceneObject($"Point {points.Count}", typeof(UiRect)).AddComponent<Image>();
                point.Transform.SetParent(parent, keepWorldPlace: false);
            }
            points.Add(point);
            made?.Invoke(point);
        }
    }
}
