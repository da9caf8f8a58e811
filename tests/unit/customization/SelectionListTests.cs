using Zorvik.Kivo.Customization.UI;

namespace Zorvik.Tests.Ui;

public sealed class SelectionListTests : UiTest
{
    private readonly Colours _list;
    private readonly List<string> _received = [];

    public SelectionListTests()
    {
        UiRect view = Child(Canvas.Transform, 300f, 100f);
        UiRect content = Child(view, 1000f, 100f);
        SceneObject template = Child(Canvas.Transform, 100f, 100f).SceneObject;
        template.AddComponent<Colour>()._borderImage = template.AddComponent<Image>();
        _list = view.SceneObject.AddComponent<Colours>();
        _list._viewport = view;
        _list._displayedItemsParent = content;
        _list._hiddenItemsParent = Child(Canvas.Transform, 0f, 0f);
        _list._itemTemplate = template;
        _list._scrollRect = view.SceneObject.AddComponent<ScrollView>();
        _list._scrollRect.Content = content;
        _list._scrollRect.Horizontal = true;
        _list.ItemSelectedEvent += item => _received.Add($"took {item.Name}");
        _list.UnselectableItemPressedEvent += item => _received.Add($"locked {item.Name}");
        Fill("red", "green", "blue");
    }

    [Fact]
    public void OnlyOneItemIsSelected()
    {
        _list.DisplayedItems[2].IsSelectable = false;
        foreach (int pressed in new[] { 1, 1, 2, 0 })
            _list.DisplayedItems[pressed].OnClicked();
        Assert.Equal(["took green", "locked blue", "took red"], _received);
        Assert.Equal([1f, 0f], _list.DisplayedItems.Take(2).Select(static item => item.BorderImage.Color.A));
    }

    [Fact]
    public void HiddenItemsAreReusedInOrder()
    {
        Colour[] former = [.. _list.DisplayedItems];
        former[1].OnClicked();
        _list.HideAllItems();
        Assert.Null(_list.SelectedItem);
        Assert.Equal(0, _list.DisplayedItemsCount);
        Assert.False(former[0].SceneObject.ActiveInHierarchy);
        Fill("white", "black", "grey", "gold");
        Assert.Equal(former, _list.DisplayedItems.Take(3));
        former[0].OnClicked();
        Assert.Equal(["took green", "took white"], _received);
    }

    [Fact]
    public void HiddenListScrollsToItsItemWhenItIsDisplayed()
    {
        for (int i = 0; i < 3; i++)
            _list.DisplayedItems[i].Transform.LocalPosition = new Vector3(i * 400f, 0f, 0f);
        float before = _list._scrollRect.HorizontalNormalizedPosition;
        _list.Hide();
        _list.FocusOnItem(2);
        StepFrames(3);
        Assert.Equal(before, _list._scrollRect.HorizontalNormalizedPosition, 0.01f);
        _list.Display();
        StepFrames(4);
        Assert.Equal((800f - 150f) / (1000f - 300f), _list._scrollRect.HorizontalNormalizedPosition, 0.01f);
    }

    private void Fill(params string[] names)
    {
        foreach (string name in names)
            _list.AddItemToList().SceneObject.Name = name;
    }

    private sealed class Colour : ISelectableScrollListItem
    {
        public override void OnListDisplayed() { }
    }

    private sealed class Colours : SelectionScrollList<Colour>;
}
