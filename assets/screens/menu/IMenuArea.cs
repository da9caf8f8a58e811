namespace Zorvik.Assets.Screens;

/// <summary>An area's contribution to the main menu: pages, popups and buttons. The menu finds all implementations.</summary>
internal interface IMenuArea
{
    /// <summary>Lower values come first.</summary>
    static virtual int Order => 0;

    static abstract void AddTo(MenuParts menu);
}
