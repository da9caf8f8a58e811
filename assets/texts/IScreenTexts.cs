namespace Zorvik.Assets.Texts;

/// <summary>Whatever says something in texts of its own. The build collects them, so they stand beside the screen that shows them.</summary>
internal interface IScreenTexts
{
    static abstract GameText[] Texts { get; }
}
