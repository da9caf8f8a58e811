namespace Zorvik.Assets.Texts;

/// <summary>A class with its own texts. The build collects them, so that they can be defined beside the screen that shows them.</summary>
internal interface IScreenTexts
{
    static abstract GameText[] Texts { get; }
}
