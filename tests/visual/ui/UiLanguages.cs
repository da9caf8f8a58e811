/*
 * Shows one card for each entry of _cards, to check that the signs of several scripts appear and
 * that text tags work among them. Build places the cards in a grid of three columns, with the
 * language, a title and a wrapped text on each; the last card is about the tags themselves.
 */
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class UiLanguages : UiScene
{
    /// <summary>
    /// The language is also the name of the card's object. Titles and texts hold tags, so a change
    /// must keep each pair of opening and closing tags whole.
    /// </summary>
    private static readonly (string Language, string Title, string Text)[] _cards =
    [
        (
            "ENGLISH · FRANÇAIS · TÜRKÇE",
            "<color=#FFC23D>Pole</color> position",
            "Hold the line, brake late, <b>win by a tenth</b>. Façade, Räikkönen, İstanbul, señor, Łódź: every sign in its place."
        ),
        (
            "РУССКИЙ · УКРАЇНСЬКА",
            "<color=#FFC23D>Быстрый</color> круг",
            "Держи траекторию и тормози <b>как можно позже</b>. Новый рекорд трассы: <color=#3DD68C>1:13,078</color>. Їжте, п’ємо, їдемо!"
        ),
        (
            "日本語",
            "<color=#FFC23D>最速</color>ラップ",
            "ブレーキを遅らせて、コーナーの出口で<b>全開</b>にしよう。コースレコードまであと<color=#3DD68C>0.125秒</color>、次の周がチャンスだ。"
        ),
        (
            "简体中文",
            "<color=#FFC23D>最快</color>圈速",
            "晚一点刹车，出弯时<b>全油门</b>冲刺。距离赛道纪录只差<color=#3DD68C>0.125秒</color>，下一圈就是机会。"
        ),
        (
            "한국어",
            "<color=#FFC23D>가장 빠른</color> 랩",
            "브레이크는 늦게, 코너 출구에서는 <b>풀 스로틀</b>. 코스 기록까지 단 <color=#3DD68C>0.125초</color> 남았습니다."
        ),
        (
            "TAGS",
            "1<sup>st</sup> <size=70%>of</size> 20",
            "<s>$ 9.99</s>  <color=#FFC23D>$ 4.99</color>   H<sub>2</sub>O   <mspace=20>01:23.456</mspace>   <u>underlined</u>   <size=130%>large</size> <size=80%>small</size>\n<sprite=0 tint> won   <sprite=1 color=#F2432F> lost   <voffset=-.1em><size=140%><sprite=2 tint=1></size></voffset> next"
        ),
    ];

    public override bool NeedsContent => true;

    public override string Shows => "Latin, Cyrillic, Japanese, Chinese and Korean text, with colours, sizes and icons";

    public override void Build()
    {
        AddEvents();
        Canvas screen = AddScreen();
        UiKit.Text(screen, UiStyle.Title, "LANGUAGES").At(UiAnchor.TopLeft, UiStyle.Margin, -48f, 900f, 100f);
        GridLayout grid = UiKit.Box(screen, "Cards").Fill(UiStyle.Margin, 60f, UiStyle.Margin, 196f).SceneObject.AddComponent<GridLayout>();
        // Three cards of 572 and two gaps of 30 make 1776 in width. Six cards fill two rows, 774
        // high; a seventh would start a third row.
        grid.CellSize = new Vector2(572f, 372f);
        grid.Spacing = new Vector2(30f, 30f);
        grid.Limit = GridLimit.Columns;
        grid.LimitCount = 3;
        foreach ((string language, string title, string text) in _cards)
        {
            Image card = UiKit.Panel(grid, UiStyle.Panel, throwsShadow: true, name: language);
            UiKit.Text(card, UiStyle.Small, language, UiStyle.Muted).At(UiAnchor.TopLeft, 36f, -28f, 500f, 30f);
            UiKit.Text(card, UiStyle.Heading, title).At(UiAnchor.TopLeft, 36f, -72f, 500f, 60f);
            Label body = UiKit.Text(card, new TypeStyle(UiStyle.Body, 30f), text, alignment: UiAnchor.TopLeft).Fill(36f, 24f, 36f, 152f);
            // The texts are longer than a line of 500, which is what the insets leave of the card.
            // Japanese and Chinese are written without spaces, so their lines must break between
            // signs.
            body.Wraps = true;
            body.LineSpacing = 1.15f;
        }
    }
}
