/*
 * Compiles the vertex and fragment sources of a shader into OpenGL programs and feeds them their
 * uniforms. Of makes a shader's Set once and keeps it in shader.Programs; Make builds it through
 * Link, and the constructor then looks up uniform locations, texture units and defaults. For a
 * draw, Use comes first, because SetView, SetStretches and SetPicture write uniforms to whichever
 * program is current. Units below FirstOwnUnit belong to the pictures of a draw call, and the
 * material's own textures take the ones after them.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.OpenGl;

/// <summary>A linked pair of shader parts, with the properties that it reads.</summary>
internal sealed unsafe class GlProgram
{
    /// <summary>
    /// The first texture unit for the textures of the material. The units before it hold the pictures of the surfaces in a draw call.
    /// </summary>
    private const int FirstOwnUnit = DrawList.Slots;

    /// <summary>
    /// Default is the value that the shader itself gives the uniform. Unit counts only for textures
    /// and is 0 for other types.
    /// </summary>
    private readonly record struct Property(int Id, int Location, UniformType Type, Vector4 Default, int Unit);

    /// <summary>The programs that were made from a shader's file: one for surfaces, or one for each pass.</summary>
    public sealed class Set(GlProgram? surface, GlProgram[] passes)
    {
        public GlProgram Surface => surface ?? throw new InvalidOperationException("This shader has passes only");
        public GlProgram Pass(int number) => passes[number];
    }

    private readonly GL _gl;
    private readonly uint _program;
    private readonly Property[] _properties;
    /// <summary>
    /// Uniform locations, -1 where the linked program does not use the name. OpenGL ignores a write
    /// to -1, so SetView and SetStretches need no check.
    /// </summary>
    private readonly int _view, _time, _texel, _stretches;

    private GlProgram(GL gl, uint program)
    {
        (_gl, _program) = (gl, program);
        // Uniform1 writes to the current program, so this one must be selected before the samplers
        // get their units here and in FindProperties.
        gl.UseProgram(program);
        _view = gl.GetUniformLocation(program, "_View");
        _time = gl.GetUniformLocation(program, "_Time");
        _texel = gl.GetUniformLocation(program, "_Texel");
        _stretches = gl.GetUniformLocation(program, "_Stretches");
        for (var slot = 0; slot < DrawList.Slots; slot++)
            if (gl.GetUniformLocation(program, $"_Pictures[{slot}]") is >= 0 and var location)
                gl.Uniform1(location, slot);
        // The spread runs the lazy FindProperties to its end now, while the program is current and
        // its uniforms still hold their first values.
        _properties = [.. FindProperties()];
    }

    /// <summary>The programs of a shader. They are compiled when something is first drawn with it.</summary>
    public static Set Of(GL gl, Shader shader, bool onePicture) => shader.Programs as Set ?? (Set)(shader.Programs = Make(gl, shader, onePicture));

    /// <summary>Compiles the programs of a shader. One with faults gives way to the plain texture.</summary>
    private static Set Make(GL gl, Shader shader, bool onePicture)
    {
        try
        {
            // A shader without a fragment part has passes only, and its Surface throws when it is
            // asked for.
            var surface = (onePicture ? shader.FragmentForOnePicture : shader.Fragment) is { } fragment ? Link(gl, shader.Vertex, fragment) : null;
            return new(surface, [.. shader.Passes.Select(pass => Link(gl, Shader.VertexOfPasses, pass))]);
        }
        catch (FormatException e) when (!ReferenceEquals(shader, Shader.Plain))
        {
            Log.Error($"{shader.File} does not compile: {e.Message}", shader);
            // One copy program stands in for each pass, so the numbers given to Pass stay valid.
            var copy = Of(gl, Shader.Copy, onePicture).Pass(0);
            return new(Of(gl, Shader.Plain, onePicture).Surface, [.. shader.Passes.Select(_ => copy)]);
        }
    }

    /// <summary>Selects the program and sets everything that it reads, because a value of its last use must not stay.</summary>
    public void Use(MaterialProperties? properties)
    {
        _gl.UseProgram(_program);
        if (_time >= 0)
            _gl.Uniform1(_time, Clock.Time);
        foreach (ref readonly var property in _properties.AsSpan())
        {
            Texture? texture = null;
            // Without properties, or when they lack this id, the shader's own default is set.
            if (properties is null || !properties.TryGet(property.Id, out var value, out texture))
                value = property.Default;
            switch (property.Type)
            {
                case UniformType.Sampler2D:
                    _gl.ActiveTexture(TextureUnit.Texture0 + property.Unit);
                    _gl.BindTexture(TextureTarget.Texture2D, (uint)(texture?.Handle ?? 0));
                    // Unit 0 becomes active again, so that later code which binds without choosing
                    // a unit does not replace this texture.
                    _gl.ActiveTexture(TextureUnit.Texture0);
                    break;
                case UniformType.Int or UniformType.Bool:
                    _gl.Uniform1(property.Location, (int)value.X);
                    break;
                case UniformType.Float:
                    _gl.Uniform1(property.Location, value.X);
                    break;
                case UniformType.FloatVec2:
                    _gl.Uniform2(property.Location, value.X, value.Y);
                    break;
                case UniformType.FloatVec3:
                    _gl.Uniform3(property.Location, value.X, value.Y, value.Z);
                    break;
                case UniformType.FloatVec4:
                    _gl.Uniform4(property.Location, value);
                    break;
            }
        }
    }

    public void SetView(in Matrix4x4 view)
    {
        // Matrix4x4 keeps its rows together and OpenGL reads columns, so without transposing, the
        // translation in M41 to M43 lands in the fourth column, as column vectors need.
        fixed (Matrix4x4* matrix = &view)
            _gl.UniformMatrix4(_view, 1, false, (float*)matrix);
    }

    /// <summary>Sets <see cref="Texture.Stretch"/> of each picture, in programs for surfaces.</summary>
    public void SetStretches(ReadOnlySpan<Vector2> stretches)
    {
        fixed (Vector2* first = stretches)
            _gl.Uniform2(_stretches, (uint)stretches.Length, (float*)first);
    }

    /// <summary>Sets the texture that a pass reads, and its size.</summary>
    public void SetPicture(int texture, Vector2 size)
    {
        _gl.ActiveTexture(TextureUnit.Texture0);
        _gl.BindTexture(TextureTarget.Texture2D, (uint)texture);
        // The size of one texel: a picture of 200 by 100 gives 0.005 and 0.01.
        if (_texel >= 0)
            _gl.Uniform2(_texel, 1 / size.X, 1 / size.Y);
    }

    private IEnumerable<Property> FindProperties()
    {
        _gl.GetProgram(_program, ProgramPropertyARB.ActiveUniforms, out var count);
        var unit = FirstOwnUnit;
        for (var i = 0u; i < count; i++)
        {
            var name = _gl.GetActiveUniform(_program, i, out _, out UniformType type);
            var location = _gl.GetUniformLocation(_program, name);
            // Uniforms inside blocks have no location. Arrays are listed with an index, as in
            // _Pictures[0], hence StartsWith. _MainTex keeps unit 0, where SetPicture binds.
            if (location < 0 || name.StartsWith("_Pictures") || name.StartsWith("_Stretches") || name is "_View" or "_Time" or "_Texel" or "_MainTex")
                continue;
            var isTexture = type == UniformType.Sampler2D;
            if (isTexture)
                _gl.Uniform1(location, unit);
            // The unit moves on only for textures: a texture, a float and a texture get
            // FirstOwnUnit, 0 and FirstOwnUnit + 1.
            yield return new(Shader.PropertyId(name), location, type, isTexture ? default : DefaultOf(location, type), isTexture ? unit++ : 0);
        }
    }

    private Vector4 DefaultOf(int location, UniformType type)
    {
        var value = Vector4.Zero;
        if (type is UniformType.Int or UniformType.Bool)
        {
            int whole;
            _gl.GetUniform(_program, location, &whole);
            value.X = whole;
        }
        else
        {
            // A float fills X only and the rest stays 0, so 0.5 becomes (0.5, 0, 0, 0).
            _gl.GetUniform(_program, location, (float*)&value);
        }
        return value;
    }

    private static GlProgram Link(GL gl, string vertex, string fragment)
    {
        var program = gl.CreateProgram();
        foreach (var (type, source) in new[] { (ShaderType.VertexShader, vertex), (ShaderType.FragmentShader, fragment) })
        {
            var part = gl.CreateShader(type);
            gl.ShaderSource(part, source);
            gl.CompileShader(part);
            if (gl.GetShader(part, ShaderParameterName.CompileStatus) == 0)
                throw new FormatException(gl.GetShaderInfoLog(part).Trim());
            gl.AttachShader(program, part);
            // An attached part is only marked here and goes away with the program.
            gl.DeleteShader(part);
        }
        gl.LinkProgram(program);
        return gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0
            ? new(gl, program)
            : throw new FormatException(gl.GetProgramInfoLog(program).Trim());
    }
}
