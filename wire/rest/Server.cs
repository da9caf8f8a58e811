namespace Zorvik.Network;

/// <summary>Response headers and parameters that all protocols share. Each derived class adds the names of one protocol.</summary>
public class Server
{
    public const string ZorvikCookiesHeader = "SET-ZORVIK-COOKIES";
    public const string ErrorCodeHeader = "X-ERROR-CODE";

    /// <summary>Whether short codes are sent instead of names. The game and the services must use the same setting.</summary>
    public static bool CompressParameters { get; set; }

    /// <summary>A name on the wire with its short code.</summary>
    public sealed class Parameter
    {
        private static readonly List<Parameter> Registered = [];

        private readonly string _first;
        private readonly string _second;

        public Parameter(string name, string code)
        {
            _first = name;
            _second = code;
            Register(this);
        }

        public Parameter(string name)
            : this(name, name) { }

        /// <summary>Every parameter so far, in the order of construction.</summary>
        public static IReadOnlyList<Parameter> Parameters
        {
            get
            {
                lock (Registered)
                    return Registered.ToArray();
            }
        }

        public string Value => CompressParameters ? _second : _first;

        public static void Register(Parameter parameter)
        {
            lock (Registered)
            {
                if (!Registered.Contains(parameter))
                    Registered.Add(parameter);
            }
        }

        /// <summary>Turns the quoted short codes of a JSON text back into names.</summary>
        public static string MakeReadable(string text)
        {
            IReadOnlyList<Parameter> all = Parameters;
            for (int i = all.Count - 1; i >= 0; i--)
                text = text.Replace($"\"{all[i]._second}\"", $"\"{all[i]._first}\"", StringComparison.Ordinal);
            return text;
        }
    }

    /// <summary>The parameters that all protocols share.</summary>
    public static class Parameters
    {
        public static readonly Server.Parameter Parameter = new("Parameters", "0x0");
        public static readonly Server.Parameter Compressed = new("compressed", "0x18");
        public static readonly Server.Parameter FileName = new("file_name", "0x142");
        public static readonly Server.Parameter FileUniqueID = new("file_unique_id", "0x143");
        public static readonly Server.Parameter FileVersion = new("file_version", "0x145");
        public static readonly Server.Parameter FileCategory = new("file_category_id", "0x146");
    }
}
