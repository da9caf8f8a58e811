/*
 * Builds a canvas of 300 images and 50 labels, then measures an update of the interface at rest
 * and one in which every label gets a new text.
 */
namespace Zorvik.Benchmarks;

/// <summary>Measures a frame of the user interface with 300 static graphics and 50 changing labels.</summary>
public sealed class UiFrames : IMeasurement
{
    public IEnumerable<Figure> Measure()
    {
        var canvas = new SceneObject("HUD").AddComponent<Canvas>();
        canvas.SceneObject.AddComponent<CanvasScaler>();
        for (int i = 0; i < 300; i++)
            Place(new SceneObject("plate").AddComponent<Image>(), i);
        var labels = new Label[50];
        // Each label shares its place with every sixth plate, so the last one lies on plate 294.
        for (int i = 0; i < labels.Length; i++)
            Place(labels[i] = new SceneObject("time").AddComponent<Label>(), i * 6);
        char[] time = "00:00.00".ToCharArray();
        int tick = 0;

        yield return new Figure("user interface without changes, 350 graphics", Measuring.Milliseconds(UiUpdate.Run), "ms");
        yield return new Figure("user interface with 50 changing labels", Measuring.Milliseconds(ChangeAll), "ms");
        yield return new Figure("allocated by those labels", Measuring.AllocatedBytes(ChangeAll), "bytes");

        void ChangeAll()
        {
            tick++;
            // Writes the last three digits of the counter from the right. Tick 123 fills places 7,
            // 6 and 4 and gives 00:01.23, because digit / 2 skips the point at place 5.
            for (int digit = 0, rest = tick; digit < 3; digit++, rest /= 10)
                time[7 - digit - digit / 2] = (char)('0' + rest % 10);
            foreach (Label label in labels)
                label.SetText(time);
            UiUpdate.Run();
        }

        void Place(Graphic graphic, int i)
        {
            graphic.UiRect.SetParent(canvas.Transform, keepWorldPlace: false);
            // Forms rows of twenty: i = 45 is column 5 of row 2, at (-450, -380).
            graphic.UiRect.AnchoredPosition = new Vector2(i % 20 * 90f - 900f, i / 20 * 60f - 500f);
        }
    }
}
