/*
 * Checks the text or position of labels: gaps to followers, texts tied to a point in the world,
 * and rewards. It also checks which gamertags have a banner. The tests attach the components to
 * bare scene objects and fill the fields that a prefab would normally supply. Catalog records are
 * found through a `DatabaseManager` in the scene, so the banner test creates one first.
 */
using Database;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;

namespace Zorvik.Tests.Race;

/// <summary>Tests the labels shown during a race and with its results.</summary>
public sealed class RaceLabelTests : GameTest
{
    // Each text has seven characters, so that the decimal points are aligned.
    [Theory]
    [InlineData(-1f, "  +0.00")]
    [InlineData(0.5f, "  +0.50")]
    [InlineData(2.999f, "  +2.99")]
    [InlineData(10f, " +10.00")]
    [InlineData(99.25f, " +99.25")]
    [InlineData(100f, "   -   ")]
    public void GapToFollowerIsWrittenWithAFixedWidth(float seconds, string expected)
    {
        var marker = new SceneObject("Marker", typeof(UiRect)).AddComponent<KivoFollowerARItem>();
        marker._gapText = new SceneObject("Gap", typeof(UiRect)).AddComponent<Label>();
        // Decimals are cut off, not rounded: 2.999 becomes 2.99. The value -1 is written as zero,
        // and from 100 on, where the number would need an eighth character, a dash appears.
        marker.WriteGap(seconds);
        Assert.Equal(expected, marker._gapText.Text);
    }

    [Theory]
    [InlineData(UiAnchor.MiddleCenter, 0f, 0f)]
    [InlineData(UiAnchor.TopLeft, 100f, 20f)]
    [InlineData(UiAnchor.BottomRight, -100f, -20f)]
    public void LabelIsPlacedBesideItsWorldAnchor(UiAnchor alignment, float x, float y)
    {
        // The tag makes this the main camera, through which the label finds its place on the
        // screen.
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag }.AddComponent<Camera>();
        var point = new SceneObject("Point").Transform;
        point.Position = new Vector3(0f, 0f, 10f);
        var text = new SceneObject("Text", typeof(UiRect)).AddComponent<Label>();
        // Half of this size is 100 by 20, which is how far a corner alignment moves the label from
        // the point. The middle alignment doesn't move it.
        text.UiRect.SizeDelta = new Vector2(200f, 40f);
        text.Alignment = alignment;
        var holder = text.SceneObject.AddComponent<UITextAnchor3D>();
        holder._anchor = point;
        holder._offset = new Vector2(3f, 0f);
        // The label follows its anchor during frames, so its position is valid only after
        // stepping.
        StepFrames(2);
        var middle = (Vector2)eye.WorldToScreenPoint(point.Position);
        Assert.Equal(middle + new Vector2(x + 3f, y), (Vector2)text.Transform.Position);
    }

    [Fact]
    public void OnlyKnownGamertagsLoadABanner()
    {
        KivoCustomizationCatalog records = DataAsset.Create<KivoCustomizationCatalog>();
        records.SetDescription(
            new KivoCustomizationDescription(1)
            {
                _gamerTagsBannerDescs =
                {
                    [3] = new KivoGamertagDescription { _uniqueID = 3, _iconPath = new ResourcePath() },
                },
            }
        );
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(records);
        var tag = new SceneObject("Tag").AddComponent<GamertagUI>();
        Assert.Equal((true, false), (tag.LoadBannerFromUID(3), tag.LoadBannerFromUID(4)));
    }

    [Theory]
    [InlineData(5, "", "+5", true)]
    [InlineData(0, "", "0", true)]
    [InlineData(-3, "", "-3", true)]
    [InlineData(5, "Aero", "Aero", false)]
    public void RewardItemShowsItsQuantityOrItsExtraText(int quantity, string extra, string expected, bool isAmount)
    {
        var row = new SceneObject("Rewards", typeof(UiRect)).AddComponent<KivoUIRewardWidget>();
        row._grid = row.SceneObject.AddComponent<HorizontalLayout>();
        SceneObject template = new("Template", typeof(UiRect));
        row._rewardItemTemplate = template.AddComponent<KivoUIRewardWidgetItem>();
        row._rewardItemTemplate._rewardIcon = template.AddComponent<Image>();
        row._rewardItemTemplate._rewardValueText = Text("Amount");
        row._rewardItemTemplate._rewardExtraText = Text("Word");
        // Needs the complete template, so it comes after the fields are filled and before the
        // first item is added.
        row.Init();
        // The item is a copy of the template. An extra text replaces the quantity. Without one, a
        // positive number gets a plus sign, while 0 and -3 are written plainly.
        KivoUIRewardWidgetItem item = row.AddRewardItem(null, quantity, extra);
        Label shown = isAmount ? item.RewardValueText : item._rewardExtraText;
        Label other = isAmount ? item._rewardExtraText : item.RewardValueText;
        Assert.Equal(expected, shown.Text);
        // The shown label is checked together with its parents, since an active label below an
        // inactive item would still be invisible.
        Assert.True(shown.SceneObject.ActiveInHierarchy);
        Assert.False(other.SceneObject.ActiveSelf);
        Assert.False(template.ActiveSelf);

        // The labels hang below the template, so that a copied item brings its own labels along.
        Label Text(string name)
        {
            var text = new SceneObject(name, typeof(UiRect)).AddComponent<Label>();
            text.Transform.SetParent(template.Transform, keepWorldPlace: false);
            return text;
        }
    }
}
