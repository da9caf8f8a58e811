namespace Zorvik.Assets.Texts;

/// <summary>A screen or another class that defines its own texts. The build collects them.</summary>
internal interface IScreenTexts
{
    static abstract GameText[] Texts { get; }
}
