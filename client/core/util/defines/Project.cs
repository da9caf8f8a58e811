namespace Zorvik.Defines;

/// <summary>The games that are made of this code.</summary>
public enum Project
{
    Brenik = 0,
    Kivo = 1,
    None = 2,
}
