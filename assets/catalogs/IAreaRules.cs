using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>What the services have to know of an area. They find it by its type: <see cref="GameRules.GetAreaRules{T}"/>.</summary>
internal interface IAreaRules
{
    static abstract object BuildRules();
}
