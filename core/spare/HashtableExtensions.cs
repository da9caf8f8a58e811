/*
 * Merges the second hashtable into the first in place; for keys in both, the flag decides whether
 * the second table's value wins.
 */
using System.Collections;

namespace Zorvik.Common;

public static class HashtableExtensions
{
    public static void AddRange(this Hashtable firstHashtable, Hashtable secondHashtable, bool overrideExistingKeys)
    {
        foreach (DictionaryEntry entry in secondHashtable)
        {
            if (overrideExistingKeys || !firstHashtable.ContainsKey(entry.Key))
                firstHashtable[entry.Key] = entry.Value;
        }
    }
}
