using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Brenik.Catalogs;

/// <summary>A race that starts from the world map.</summary>
public class Race : Element;
