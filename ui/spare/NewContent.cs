namespace Zorvik.UI;

/// <summary>Marks a button as new until it is used for the first time.</summary>
public sealed class NewContent : Component
{
    [Authored(isOptional: false)]
    internal Image? _imageNewContent;

    [Authored]
    internal bool _active = true;

    /// <summary>Marks that are removed together with this one.</summary>
    [Authored]
    internal List<NewContent> _childrens = [];

    public Image? ImageNewContent
    {
        get => _imageNewContent;
        set => _imageNewContent = value;
    }

    public void AddChildrenDependency(NewContent newContent) => _childrens.Add(newContent);

    public void OnUsed()
    {
        if (!_active)
            return;
        _active = false;
        if (_imageNewContent != null)
            _imageNewContent.SceneObject.SetActive(false);
        foreach (NewContent child in _childrens)
            if (child != null)
                child.OnUsed();
        _childrens.Clear();
    }

    public void ForceHide() => OnUsed();

    // Bound to the button or toggle.
    public void OnButtonClick() => OnUsed();

    public void OnToggle(bool state) => OnUsed();
}
