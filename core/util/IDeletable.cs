namespace Zorvik.Common;

/// <summary>An object with resources. Its owner must call <see cref="Delete"/> to release them.</summary>
public interface IDeletable
{
    void Delete();
}
