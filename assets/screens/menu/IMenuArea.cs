namespace Zorvik.Assets.Screens;

/// <summary>What an area brings to the main menu: pages, popups, buttons. The menu collects them.</summary>
internal interface IMenuArea
{
    /// <summary>Smaller ones come first.</summary>
    static virtual int Order => 0;

    static abstract void AddTo(MenuParts menu);
}
