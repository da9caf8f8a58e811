using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Benchmarks;

/// <summary>What a frame costs in which a long list scrolls by half a row.</summary>
public sealed class LongListFrames : IMeasurement
{
    private sealed class Row : BaseGridLayoutItem;

    public IEnumerable<Figure> Measure()
    {
        StaticConstructorAttribute.Initialize();
        Canvas screen = UiKit.Screen();
        foreach (int count in (int[])[100, 10_000])
        {
            GridLayoutGroupDynamic list = UiKit.LongList(screen, out UiRect template, UiStyle.RowHeight);
            list.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 900f, 900f);
            UiKit.Cell<Row>(template);
            UiKit.Text(template, UiStyle.Number, "").Fill();
            var number = new char[8];
            list.InitCell += (cell, item) =>
            {
                item.TryFormat(number, out int length);
                cell.GetComponentInChildren<Label>()!.SetText(number.AsSpan(0, length));
            };
            list.NbVirtualChildren = count;
            for (int i = 0; i < 300; i++) Scroll();
            yield return new Figure($"a list of {count} rows scrolls", Measuring.Milliseconds(Scroll), "ms a frame");
            if (count > 100) yield return new Figure("allocated by that list", Measuring.AllocatedBytes(Scroll), "bytes a frame");
            EngineObject.DestroyNow(list.ScrollRect!.SceneObject);

            void Scroll()
            {
                float place = list.GetScrollNormalizedPosition() - 0.5f / count;
                list.SetScrollNormalizedPosition(place > 0f ? place : 1f);
                GameLoop.Step();
            }
        }
    }
}
