namespace Zorvik.Common;

public static partial class SpriteLoaderHelper
{
    /// <summary>
    /// Paths in loading order, high priority first. After a reset, new requests come before the older requests of the same priority.
    /// </summary>
    internal sealed class PriorityStack
    {
        private readonly List<string> _stack = [];

        // Where to insert the next path of each priority.
        private int _highPriorityIndex;
        private int _lowPriorityIndex;

        /// <summary>Number of paths with high priority.</summary>
        private int _maxHighPriority;

        public void InsertHighPriorityWithoutDouble(string item)
        {
            if (!MakeRoom(item, _highPriorityIndex))
                return;
            _stack.Insert(Math.Min(_highPriorityIndex, _stack.Count), item);
            _maxHighPriority++;
            _highPriorityIndex++;
            _lowPriorityIndex++;
        }

        public void InsertLowPriorityWithoutDouble(string item)
        {
            if (!MakeRoom(item, _lowPriorityIndex))
                return;
            _stack.Insert(Math.Min(_lowPriorityIndex, _stack.Count), item);
            _lowPriorityIndex++;
        }

        public string? TakeFirst()
        {
            if (_stack.Count == 0)
                return null;
            string first = _stack[0];
            _stack.RemoveAt(0);
            _highPriorityIndex = Math.Max(_highPriorityIndex - 1, 0);
            _lowPriorityIndex = Math.Max(_lowPriorityIndex - 1, 0);
            _maxHighPriority = Math.Max(_maxHighPriority - 1, 0);
            return first;
        }

        public bool Remove(string item)
        {
            int place = _stack.IndexOf(item);
            if (place >= 0)
                RemoveAt(place);
            return place >= 0;
        }

        public void ResetLowPriority() => _lowPriorityIndex = _maxHighPriority;

        public void ResetHighPriority() => _highPriorityIndex = 0;

        /// <summary>Prepares to insert an item at an index. Returns false if the item is already there or further ahead.</summary>
        private bool MakeRoom(string item, int index)
        {
            int place = _stack.IndexOf(item);
            if (place >= 0 && place <= index)
                return false;
            if (place >= 0)
                RemoveAt(place);
            return true;
        }

        private void RemoveAt(int place)
        {
            _stack.RemoveAt(place);
            if (_highPriorityIndex >= place)
            {
                _highPriorityIndex = Math.Max(_highPriorityIndex - 1, 0);
                _maxHighPriority = Math.Max(_maxHighPriority - 1, 0);
            }
            if (_lowPriorityIndex >= place)
                _lowPriorityIndex = Math.Max(_lowPriorityIndex - 1, 0);
        }
    }
}
