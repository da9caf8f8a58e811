namespace Zorvik.Tests.Ui;

/// <summary>Compares texts with each other, so that the tests work with any font.</summary>
public sealed class TextTests : UiTest
{
    private Label Write(string text, float width = 800f, float height = 300f)
    {
        var label = Child(Canvas.Transform, width, height).SceneObject.AddComponent<Label>();
        label.Text = text;
        label.RebuildNow();
        return label;
    }

    private static float WidthOf(Label label, string text) => label.GetPreferredSize(text).X;

    [Theory]
    [InlineData("<b>bold</b>", "bold", 4)]
    [InlineData("<color=white>a<size=150%>b</color>c</size>", "abc", 3)]
    [InlineData("a <unknown>b", "a<unknown>b", 11)]
    [InlineData("1 < 2 > 0", "1<2>0", 5)]
    [InlineData("<s>12</s>", "12", 3)]
    [InlineData("two\nlines\tx", "twolinesx", 9)]
    public void KnownTagsAreHiddenAndUnknownTagsShownAsText(string text, string seen, int quads)
    {
        Label label = Write(text);
        Assert.True(quads >= seen.Length);
        Assert.Equal(quads * 4, label.Mesh.VertexCount);
    }

    [Fact]
    public void TagsChangeSizeSpacingAndColour()
    {
        Label label = Write("x");
        label.FontSize = 40f;
        float one = WidthOf(label, "m");
        Assert.Equal(one * 1.5f, WidthOf(label, "<size=150%>m</size>"), 0.01f);
        Assert.Equal(one * 0.5f, WidthOf(label, "<size=20>m"), 0.01f);
        Assert.Equal(one + 40f + one, WidthOf(label, "m<space=1e>m"), 0.01f);
        Assert.Equal(3f * 18.5f, WidthOf(label, "<mspace=18,5>1:m</mspace>"), 0.01f);
        Assert.Equal(3f * 18.5f, WidthOf(label, "<mspace=18.5>1:m</mspace>"), 0.01f);
        // The end of a style closes only the tags that the style has opened.
        TextStyles styles = TextStyles.Standard = DataAsset.Create<TextStyles>();
        styles._styles = [new TextStyle("red", "<#FF0000>"), new TextStyle("big", "<size=200%>")];
        Assert.Equal(one * 4.5f, WidthOf(label, "<size=150%>m<style=red>m</style>m</size>"), 0.1f);
        Assert.Equal(one * 3f, WidthOf(label, "<style=big>m</style>m"), 0.1f);

        label.Color = new Color(1f, 1f, 1f, 0.5f);
        label.Text = "a<color=#FF0000>b<color=#0000FF80>c</color>d</color>e<#00FF00>f<alpha=#80>g";
        label.RebuildNow();
        Color32[] colors = [.. label.Mesh.Vertices.ToArray().Where((_, i) => i % 4 == 0).Select(vertex => vertex.Color)];
        Assert.Equal(
            [
                new(255, 255, 255, 127),
                new(255, 0, 0, 127),
                new(0, 0, 255, 63),
                new(255, 0, 0, 127),
                new(255, 255, 255, 127),
                new(0, 255, 0, 127),
                new(0, 255, 0, 63),
            ],
            colors
        );
    }

    [Theory]
    [InlineData("אבג", "גבא")]
    [InlineData("P8 אב גד +2", "P8 דג בא +2")]
    [InlineData("אב 12 גד", "דג 12 בא")]
    [InlineData("אב-גד_12", "12_דג-בא")]
    [InlineData("אב - גד 12", "בא - דג 12")]
    public void HebrewTextRunsFromRightToLeft(string text, string seen)
    {
        Label label = Write(text);
        float[] places = [.. label.Mesh.Vertices.ToArray().Where(static (_, i) => i % 4 == 0).Select(static vertex => vertex.Position.X)];
        string letters = text.Replace(" ", "");
        Assert.Equal(
            seen.Replace(" ", ""),
            string.Concat(letters.Zip(places).OrderBy(static pair => pair.Second).Select(static pair => pair.First))
        );
        // Asking for the preferred size must not move the caret.
        label.GetPreferredSize(text);
        Assert.Equal(text[0] == 'P', label.GetCharacterEdge(0) < label.GetCharacterEdge(1));
        Assert.Equal(text.IndexOf('א'), label.FindCharacter(label.GetCharacterEdge(text.IndexOf('א'))));
    }

    [Fact]
    public void EllipsisOfHebrewTextIsAtItsLeftEnd()
    {
        Label label = Write("אבגדהוזחט", width: 100f);
        label.Wraps = false;
        label.Overflow = TextOverflow.Ellipsis;
        label.RebuildNow();
        float[] places = [.. label.Mesh.Vertices.ToArray().Select(static vertex => vertex.Position.X)];
        Assert.Equal(places.Min(), places[^4]);
    }

    [Theory]
    [InlineData("مهدی", "ﻣﻬﺪی")]
    [InlineData("رضا", "رﺿﺎ")]
    [InlineData("علاء", "ﻋﻼء")]
    [InlineData("لا محمد", "ﻻ ﻣﺤﻤﺪ")]
    [InlineData("می\u200Cرو", "ﻣﯽرو")]
    public void ArabicLettersJoin(string text, string written)
    {
        Label label = Write(text);
        Label same = Write(written);
        Assert.Equal(same.Mesh.Vertices.ToArray(), label.Mesh.Vertices.ToArray());
    }

    /// <summary>The Lao vowel "am" has two glyphs, one of which stands above the previous character.</summary>
    [Fact]
    public void LaoVowelWithTwoGlyphsIsOneCharacter()
    {
        Label label = Write("ນຳນ");
        Assert.Equal(4 * 4, label.Mesh.VertexCount);
        float first = label.GetCharacterEdge(1) - label.GetCharacterEdge(0);
        Assert.Equal(first, label.GetCharacterEdge(3) - label.GetCharacterEdge(2), 0.01f);
        Assert.Equal(label.PreferredWidth, label.GetCharacterEdge(3) - label.GetCharacterEdge(0), 0.01f);
    }

    /// <summary>The offset doesn't depend on the size of the characters that are raised.</summary>
    [Theory]
    [InlineData("100%", 20f)]
    [InlineData("200%", 20f)]
    [InlineData("50%", 20f)]
    public void VerticalOffsetUsesTheSurroundingFontSize(string size, float lift)
    {
        Label plain = Write($"x<size={size}>m</size>");
        Label lifted = Write($"x<voffset=.5em><size={size}>m</size></voffset>");
        foreach (Label label in new[] { plain, lifted })
        {
            label.FontSize = 40f;
            label.RebuildNow();
        }
        Assert.Equal(lift, lifted.Mesh.Vertices[4].Position.Y - plain.Mesh.Vertices[4].Position.Y, 1f);
    }

    [Fact]
    public void LinesBreakBetweenWordsAndWithinJapaneseText()
    {
        Label label = Write("grid start finish", 10000f);
        float word = WidthOf(label, "finish");
        float line = label.PreferredHeight;
        label.UiRect.SetSize(UiAxis.Horizontal, WidthOf(label, "grid start") + 1f);
        Assert.Equal(line * 2f, label.PreferredHeight, 0.1f);
        label.UiRect.SetSize(UiAxis.Horizontal, word + 1f);
        Assert.Equal(line * 3f, label.PreferredHeight, 0.1f);

        label.Text = "日本語日本語。";
        label.UiRect.SetSize(UiAxis.Horizontal, WidthOf(label, "日本語") + 1f);
        // The full stop can't begin a line, so the character before it moves along.
        Assert.Equal(line * 3f, label.PreferredHeight, 0.1f);

        // The "e-" stays with "sport", for which the first line has no room.
        label.Text = "sport and e-sport and e";
        label.UiRect.SetSize(UiAxis.Horizontal, WidthOf(label, "sport and e-") + 1f);
        Assert.Equal(line * 3f, label.PreferredHeight, 0.1f);
        label.Wraps = false;
        Assert.Equal(line, label.PreferredHeight, 0.1f);
    }

    [Fact]
    public void TextShrinksToFitOrEndsInAnEllipsis()
    {
        Label label = Write("a rather long name", 200f, 50f);
        label.Wraps = false;
        label.IsAutoSized = true;
        label.MinSize = 4f;
        GameLoop.Step();
        float chosen = label.FontSize;
        Assert.True(WidthOfAt(chosen) <= 200f && WidthOfAt(chosen + 0.5f) > 200f);

        label.IsAutoSized = false;
        label.FontSize = 40f;
        int all = CountQuads();
        label.Overflow = TextOverflow.Ellipsis;
        int dotted = CountQuads();
        Assert.InRange(dotted, 2, all - 1);
        Assert.All(label.Mesh.Vertices.ToArray(), vertex => Assert.InRange(vertex.Position.X, -100f, 101f));

        int CountQuads()
        {
            label.RebuildNow();
            return label.Mesh.VertexCount / 4;
        }

        float WidthOfAt(float size)
        {
            Label ruler = Write("");
            ruler.FontSize = size;
            return WidthOf(ruler, "a rather long name");
        }
    }

    private sealed class Shadow : UiBehaviour, IGlyphHook
    {
        public void ModifyVertices(ref UiVertex[] vertices, int characterCount)
        {
            int count = characterCount * 4;
            if (vertices.Length != count * 2)
                Array.Resize(ref vertices, count * 2);
            for (int i = 0; i < count; i++)
            {
                vertices[count + i] = vertices[i];
                vertices[i].Position += new Vector3(1f, -1f, 0f);
                vertices[i].Color = new Color32(0, 0, 0, 128);
            }
        }
    }

    [Fact]
    public void TextShadowAddsASecondQuadForEachCharacter()
    {
        Label label = Write("12345");
        label.SceneObject.AddComponent<Shadow>();
        foreach (string text in new[] { "12345", "123", "" })
        {
            label.Text = text;
            label.RebuildNow();
            Assert.Equal(text.Length * 8, label.Mesh.VertexCount);
        }
    }

    /// <summary>Drawing a digit in a new font size must not allocate memory.</summary>
    [Fact]
    public void NewDigitSizesAllocateNothing()
    {
        Label label = Write("0");
        int number = 0;
        for (int i = 0; i < 5; i++)
            ShowNew();
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 10; i++)
                    ShowNew();
            })
        );

        void ShowNew()
        {
            label.FontSize += 0.5f;
            label.SetNumber(number++ % 10);
            label.RebuildNow();
        }
    }

    [Fact]
    public void ChangingTextBuffersAllocateNothing()
    {
        var labels = new Label[50];
        for (int i = 0; i < labels.Length; i++)
            labels[i] = Write("00:00.00", 200f, 40f);
        char[] buffer = "00:00.00".ToCharArray();
        for (int i = 0; i < 20; i++)
            ShowNext();
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 50; i++)
                    ShowNext();
            })
        );
        int version = Canvas.Batches.Version;
        for (int i = 0; i < 50; i++)
            ShowNext();
        Assert.Equal(version + 50, Canvas.Batches.Version);

        foreach (Label label in labels)
            label.SetText(buffer);
        GameLoop.Step();
        Assert.Equal(version + 50, Canvas.Batches.Version);
        Assert.Equal(new string(buffer), labels[0].Text);

        void ShowNext()
        {
            buffer[7] = (char)('0' + (buffer[7] - '0' + 1) % 10);
            foreach (Label label in labels)
                label.SetText(buffer);
            GameLoop.Step();
        }
    }
}
