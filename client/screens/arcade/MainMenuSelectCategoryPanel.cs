using Vehicle;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Car classes that race each other.</summary>
[Storable]
public sealed class CarCategoryContainer
{
    [Authored]
    internal List<Class> _classes = [];

    [Authored]
    internal Sprite? _categoryPreviewSprite;
}

/// <summary>Lets players choose the category of their cars. Skipped if there is only one.</summary>
public sealed class MainMenuSelectCategoryPanel : MainMenuPanel, IMoveHandler, ISubmitHandler, IUIHighlightForwarder
{
    [Authored]
    internal SceneObject _categoryABlazon = null!;

    [Authored]
    internal SceneObject _categoryBBlazon = null!;

    [Authored]
    internal SceneObject _categoryCBlazon = null!;

    [Authored]
    internal SceneObject _categoryDBlazon = null!;

    [Authored]
    internal Image _categoryPreviewImage = null!;

    /// <summary>Has at least one element.</summary>
    [Authored]
    internal List<CarCategoryContainer> _categories = [];

    [Authored]
    internal EngineEvent _onCategorySelected = new();

    private CarCategoryContainer? _current;

    public override bool IsPassed => _categories.Count < 2;

    public override void Open()
    {
        if (!IsPassed)
        {
            base.Open();
            return;
        }
        _current = _categories.FirstOrDefault();
        OnSubmitAction();
    }

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        _current = GetCategoryContainer(Data?.CategoriesChosen);
        RefreshBlazonImage();
    }

    /// <summary>Returns the panel itself, so that left and right always change the category.</summary>
    public override SceneObject? GetFirstSelectable() => SceneObject;

    public SceneObject? ForwardUIHighlightTo => _categoryPreviewImage.SceneObject;

    public void OnMove(AxisEventData data)
    {
        if (data.Direction == MoveDirection.Left)
            OnCategoryLeftArrowPressed();
        else if (data.Direction == MoveDirection.Right)
            OnCategoryRightArrowPressed();
    }

    public void OnSubmit(EventData data) => OnSubmitAction();

    // Bound to the buttons.

    public void OnCategoryLeftArrowPressed() => Step(-1);

    public void OnCategoryRightArrowPressed() => Step(1);

    public void OnSubmitAction()
    {
        SaveCurrentCategory();
        _onCategorySelected.Invoke();
    }

    /// <summary>Returns the category with exactly these classes in this order, otherwise the first one.</summary>
    public CarCategoryContainer? GetCategoryContainer(Class[]? classes) =>
        _categories.Find(category => classes is not null && category._classes.SequenceEqual(classes)) ?? _categories.FirstOrDefault();

    public void SaveCurrentCategory()
    {
        if (Data is { } data)
            data.CategoriesChosen = [.. _current?._classes ?? []];
    }

    public void RefreshBlazonImage()
    {
        Show(_categoryABlazon, Class.A);
        Show(_categoryBBlazon, Class.B);
        Show(_categoryCBlazon, Class.C);
        Show(_categoryDBlazon, Class.D);
        _categoryPreviewImage.SceneObject.SetActive(_current?._categoryPreviewSprite is not null);
        _categoryPreviewImage.Sprite = _current?._categoryPreviewSprite;

        void Show(SceneObject blazon, Class of) => blazon.SetActive(_current?._classes.Contains(of) == true);
    }

    private void Step(int by)
    {
        int count = _categories.Count;
        int index = _current is null ? -1 : _categories.IndexOf(_current);
        if (count == 0)
            return;
        if (index >= 0)
            index = (index + by + count) % count;
        else
            index = by < 0 ? count - 1 : 0;
        _current = _categories[index];
        RefreshBlazonImage();
        SaveCurrentCategory();
    }
}
