using System.Collections.Concurrent;
using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// A shader, with a vertex and a fragment part in one text file. The parts begin with the lines "#vertex" and "#fragment". Without a vertex part the
/// surface stands where its mesh does. Parts from "#pass 0" on are full-screen effects.
/// </summary>
public sealed partial class Shader : EngineObject
{
    private sealed class Common
    {
        public readonly Shader Plain = new("Plain", "#fragment\nvoid main() { result = picture(uv) * tint; }");
        public readonly Shader Copy = new("Copy", "#pass 0\nvoid main() { result = texture(_MainTex, uv); }");
        public readonly Shader Mask = new("Mask", "#fragment\nvoid main() { if (picture(uv).a * tint.a < 0.5) discard; result = vec4(0); }");
    }

    private static readonly ConcurrentDictionary<string, int> Ids = new();
    private static int _lastId;

    internal static readonly int MainTexture = PropertyId("_MainTex");

    private const string Version = "#version 330 core\n";

    private const string VertexInputs = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 uv0;
        layout(location = 2) in vec4 color;
        layout(location = 3) in float slot;
        layout(location = 4) in vec2 uv1;
        layout(location = 5) in vec2 uv2;
        layout(location = 6) in vec2 uv3;
        layout(location = 7) in vec3 normal;
        layout(location = 8) in vec4 tangent;
        uniform mat4 _View;
        uniform float _Time;
        out vec2 uv;
        out vec2 place;
        out vec4 tint;
        flat out int pictureSlot;

        // Colours are straight in the mesh and premultiplied from here on. What brightens has colour but no cover.
        void passOn()
        {
            float brightens = step(8.0, slot);
            uv = uv0;
            place = uv1;
            tint = vec4(color.rgb * color.a, color.a * (1.0 - brightens));
            pictureSlot = int(slot - 8.0 * brightens);
        }

        """;

    private const string PlainVertex = "void main() { passOn(); gl_Position = _View * vec4(position, 1.0); }";

    // The derivatives are taken before the code branches by texture. They are shortened, which gives the sharpest picture that is not jagged.
    private const string FragmentInputs = """
        in vec2 uv;
        in vec2 place;
        in vec4 tint;
        flat in int pictureSlot;
        uniform sampler2D _Pictures[8];
        uniform vec2 _Stretches[8];
        uniform float _Time;
        out vec4 result;

        vec4 picture(vec2 at)
        {
        #ifdef ONE_PICTURE
            return texture(_Pictures[0], at * _Stretches[0], log2(0.7));
        #else
            vec2 stretch = _Stretches[pictureSlot], x = dFdx(uv) * 0.7 * stretch, y = dFdy(uv) * 0.7 * stretch;
            at *= stretch;
            switch (pictureSlot)
            {
                case 0: return textureGrad(_Pictures[0], at, x, y);
                case 1: return textureGrad(_Pictures[1], at, x, y);
                case 2: return textureGrad(_Pictures[2], at, x, y);
                case 3: return textureGrad(_Pictures[3], at, x, y);
                case 4: return textureGrad(_Pictures[4], at, x, y);
                case 5: return textureGrad(_Pictures[5], at, x, y);
                case 6: return textureGrad(_Pictures[6], at, x, y);
                default: return textureGrad(_Pictures[7], at, x, y);
            }
        #endif
        }

        """;

    private const string PassVertex = """
        out vec2 uv;
        void main()
        {
            uv = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
            gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    private const string PassInputs = """
        in vec2 uv;
        uniform sampler2D _MainTex;
        uniform vec2 _Texel;
        uniform float _Time;
        out vec4 result;

        """;

    private readonly List<string> _passes = [];
    private readonly HashSet<int> _inputs = [];

    internal Shader(string file, string text)
    {
        Name = File = file;
        string? vertex = null, fragment = null;
        foreach (var (part, code) in Split(text))
        {
            if (part == "vertex")
                vertex = code;
            else if (part == "fragment")
                fragment = code;
            else if (part == $"pass {_passes.Count}")
                _passes.Add(Version + PassInputs + code);
            else
                throw new FormatException($"Shader {file}: #{part} is not expected there");
        }
        if (fragment is null && _passes.Count == 0)
            throw new FormatException($"Shader {file} has neither a fragment part nor a pass");
        foreach (Match input in Inputs().Matches(vertex + fragment))
            _inputs.Add(PropertyId(input.Groups[1].Value));
        UsesTime = (vertex + fragment).Contains("_Time");
        UsesExtras = ExtraInputs().IsMatch(vertex + fragment);
        Vertex = Version + VertexInputs + (vertex ?? PlainVertex);
        Fragment = fragment is null ? null : Version + FragmentInputs + fragment;
    }

    /// <summary>The name of the file, for messages.</summary>
    internal string File { get; }
    internal string Vertex { get; }
    internal string? Fragment { get; }
    internal static string VertexOfPasses => Version + PassVertex;
    internal IReadOnlyList<string> Passes => _passes;

    /// <summary>Whether the shader reads more of the mesh than place, picture and colour.</summary>
    internal bool UsesExtras { get; }

    /// <summary>Whether the shader's picture moves while nothing else does.</summary>
    internal bool UsesTime { get; }

    /// <summary>The fragment part for calls that bind a single texture.</summary>
    internal string? FragmentForOnePicture => Fragment?.Insert(Version.Length, "#define ONE_PICTURE\n");

    /// <summary>Whether the shader reads the property, so that materials can set it.</summary>
    public bool Knows(int property) => _inputs.Contains(property);

    /// <summary>The programs that the GPU has compiled from the shader.</summary>
    internal object? Programs;

    /// <summary>Shows the picture in the colour of its vertices. It stands in for shaders that do not compile.</summary>
    internal static Shader Plain => Game.Current.Part<Common>().Plain;
    internal static Shader Copy => Game.Current.Part<Common>().Copy;
    internal static Shader Mask => Game.Current.Part<Common>().Mask;

    public static Shader? Find(string name) => Resources.Load<Shader>("Shaders/" + name);

    internal static Shader Read(AssetFile file) => new(file.Name, file.Text);

    /// <summary>The number of a property's name, which is the same for the whole run.</summary>
    public static int PropertyId(string name) => Ids.GetOrAdd(name, static _ => Interlocked.Increment(ref _lastId));

    /// <summary>Splits the text into its parts. Each keeps its line numbers, so that the compiler's messages fit the file.</summary>
    private static IEnumerable<(string Part, string Code)> Split(string text)
    {
        var lines = text.ReplaceLineEndings("\n").Split('\n');
        string? part = null;
        var code = new StringBuilder();
        for (var i = 0; i < lines.Length; i++)
        {
            if (!PartStart().IsMatch(lines[i]))
            {
                code.Append(lines[i]).Append('\n');
                continue;
            }
            if (part is not null)
                yield return (part, code.ToString());
            part = lines[i].Trim()[1..];
            code.Clear().Append("#line ").Append(i + 2).Append('\n');
        }
        if (part is not null)
            yield return (part, code.ToString());
    }

    [GeneratedRegex(@"^\s*#(vertex|fragment|pass \d+)\s*$")]
    private static partial Regex PartStart();

    [GeneratedRegex(@"\buniform\s+\w+\s+(\w+)")]
    private static partial Regex Inputs();

    [GeneratedRegex(@"\b(uv1|uv2|uv3|normal|tangent|place)\b")]
    private static partial Regex ExtraInputs();
}
