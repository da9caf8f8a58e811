namespace Zorvik.Savegame;

public static class SavegameHelpers
{
    public static JSONArray ListToJSON<T>(List<T> list)
        where T : ISavable
    {
        return new(list.Select(item => item.SaveToJSON(null)));
    }

    /// <summary>Creates an item for each element. Returns an empty list if the node isn't an array.</summary>
    public static List<T> JSONToList<T>(JSONNode? json)
        where T : ISavable, new()
    {
        var list = new List<T>();
        if (json is not JSONArray array)
            return list;
        foreach (JSONNode? element in array)
        {
            var item = new T();
            if (element is not null)
                item.LoadFromJSON(element, null);
            list.Add(item);
        }
        return list;
    }

    /// <summary>Updates the existing items from the elements of an array. Items without an element stay unchanged.</summary>
    public static void JSONToList<T>(List<T> list, JSONNode? json)
        where T : ISavable
    {
        if (json is not JSONArray array)
            return;
        for (int i = 0; i < Math.Min(list.Count, array.Count); i++)
            if (array[i] is { } element)
                list[i].LoadFromJSON(element, null);
    }
}
