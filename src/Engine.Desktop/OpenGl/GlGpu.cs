/*
 * Turns draw lists and shader passes into OpenGL calls, and manages the textures and render
 * targets that they use. A frame starts with BeginFrame; Draw then aims at a target, clears it and
 * draws the list's batches in their order, while Pass runs one shader over an area. Textures are
 * known by their OpenGL number, with the details in a shared table, and target 0 is the window.
 * OpenGL keeps its state between calls, so the methods set or put back what the others rely on.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.OpenGl;

/// <summary>Draws with OpenGL 3.3, in the context that is current when the object is made.</summary>
internal sealed unsafe class GlGpu : IGpu
{
    private const int PageLevels = VectorPicture.Levels, GlyphLevels = GlyphAtlas.LevelCount;

    /// <summary>
    /// Frame and Depth are the framebuffer and the depth and stencil buffer of a target. Both are 0
    /// for the other kinds.
    /// </summary>
    private readonly record struct Stored(TextureKind Kind, uint Frame, uint Depth);

    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render", "Software Renderer"];

    private readonly GL _gl;
    /// <summary>
    /// Whether the processor draws, and no graphics card. It would read all eight textures for every pixel, while a call more costs it little, so
    /// each call has only one texture then.
    /// </summary>
    private readonly bool _isSoftware;
    private readonly Dictionary<int, Stored> _textures = [];
    private readonly uint _nothing;
    private int _frame;

    /// <param name="find">Looks up the functions of the driver.</param>
    public GlGpu(Func<string, nint> find)
    {
        _gl = GL.GetApi(find);
        _gl.GetInteger(GetPName.MajorVersion, out var major);
        _gl.GetInteger(GetPName.MinorVersion, out var minor);
        // Version 3.3 becomes 33 and 4.1 becomes 41, which pass, while 3.2 becomes 32 and is
        // refused.
        if (major * 10 + minor < 33)
            throw new StartException($"The game needs a graphics driver with OpenGL 3.3; {Name} has {major}.{minor}.");
        // A driver counts as software if its name contains one of these words, with the same
        // capitals.
        _isSoftware = SoftwareDrivers.Any(Name.Contains);
        // A pass makes its triangle out of nothing, but OpenGL needs a bound array all the same.
        _nothing = _gl.GenVertexArray();
        _gl.DepthFunc(DepthFunction.Lequal);
        // Rows are packed without gaps. With OpenGL's usual alignment of 4, a glyph row of 5 bytes
        // would be taken for 8.
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        _gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
    }

    private string Name => _gl.GetStringS(StringName.Renderer) ?? "";
    public int DrawCalls { get; private set; }

    /// <summary>
    /// Reserves memory for each level but leaves it unfilled, except for a target, which is
    /// cleared. Pixels arrive later through Write, and the smaller levels of a picture through
    /// MakeLevels.
    /// </summary>
    int IGpu.MakeTexture(int width, int height, TextureKind kind, bool repeats)
    {
        var texture = _gl.GenTexture();
        _gl.BindTexture(TextureTarget.Texture2D, texture);
        var levels = kind switch { TextureKind.Page => PageLevels, TextureKind.Glyphs => GlyphLevels, _ => 1 };
        var (inside, outside) = kind == TextureKind.Glyphs ? (InternalFormat.R8, PixelFormat.Red) : (InternalFormat.Rgba8, PixelFormat.Rgba);
        // A texture with a mipmap filter is incomplete until all levels up to its maximum exist.
        // Pages and glyphs therefore name their last level, while a picture keeps the default and
        // gets its full chain from MakeLevels.
        if (kind != TextureKind.Picture)
            Set(TextureParameterName.TextureMaxLevel, levels - 1);
        Set(TextureParameterName.TextureMinFilter, (int)(kind == TextureKind.Target ? GLEnum.Linear : GLEnum.LinearMipmapLinear));
        Set(TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        var wrap = (int)(repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapS, wrap);
        Set(TextureParameterName.TextureWrapT, wrap);
        if (kind == TextureKind.Glyphs)
        {
            // A glyph reads as premultiplied white, so that texts and pictures share one shader.
            Set(TextureParameterName.TextureSwizzleG, (int)GLEnum.Red);
            Set(TextureParameterName.TextureSwizzleB, (int)GLEnum.Red);
            Set(TextureParameterName.TextureSwizzleA, (int)GLEnum.Red);
        }
        // The memory comes last, because a driver that knows how many levels there are makes room for them once.
        for (var level = 0; level < levels; level++)
            _gl.TexImage2D(TextureTarget.Texture2D, level, inside, (uint)(width >> level), (uint)(height >> level), 0, outside, PixelType.UnsignedByte, null);
        // The target comes after the memory, because MakeTarget clears the texture through a
        // framebuffer, which needs an image of the right size.
        _textures.Add((int)texture, kind == TextureKind.Target ? MakeTarget(texture, width, height) : new(kind, 0, 0));
        return (int)texture;

        void Set(TextureParameterName name, int value) => _gl.TexParameter(TextureTarget.Texture2D, name, value);
    }

    /// <summary>
    /// The row length is counted in pixels, so a part can be cut from a wider picture; 0 means that
    /// rows are as wide as the area. The texture must come from MakeTexture, because its kind
    /// decides between one and four bytes a pixel.
    /// </summary>
    void IGpu.Write(int texture, int level, PixelArea area, ReadOnlySpan<byte> pixels, int rowLength)
    {
        _gl.BindTexture(TextureTarget.Texture2D, (uint)texture);
        _gl.PixelStore(PixelStoreParameter.UnpackRowLength, rowLength);
        var format = _textures[texture].Kind == TextureKind.Glyphs ? PixelFormat.Red : PixelFormat.Rgba;
        _gl.TexSubImage2D(TextureTarget.Texture2D, level, area.X, area.Y, (uint)area.Width, (uint)area.Height, format, PixelType.UnsignedByte, pixels);
    }

    /// <summary>
    /// Computes the smaller levels from level 0, so it has to run after level 0 is written.
    /// </summary>
    void IGpu.MakeLevels(int texture)
    {
        _gl.BindTexture(TextureTarget.Texture2D, (uint)texture);
        _gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    /// <summary>
    /// Copies an area between two pages at the same place, level by level, without drawing.
    /// Positions and sizes are halved with each level, so 64 pixels become 8 at level 3. They
    /// should divide evenly down to the last level, because the shift rounds down.
    /// </summary>
    void IGpu.Copy(int from, int to, PixelArea area)
    {
        var frame = _gl.GenFramebuffer();
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        _gl.BindTexture(TextureTarget.Texture2D, (uint)to);
        for (var level = 0; level < PageLevels; level++)
        {
            _gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, (uint)from, level);
            _gl.CopyTexSubImage2D(TextureTarget.Texture2D, level, area.X >> level, area.Y >> level, area.X >> level, area.Y >> level, (uint)(area.Width >> level), (uint)(area.Height >> level));
        }
        _gl.DeleteFramebuffer(frame);
    }

    /// <summary>
    /// An unknown or already freed number is ignored. Only a target has a framebuffer and a
    /// renderbuffer to delete as well.
    /// </summary>
    void IGpu.FreeTexture(int texture)
    {
        if (!_textures.Remove(texture, out var stored))
            return;
        _gl.DeleteTexture((uint)texture);
        if (stored.Kind != TextureKind.Target)
            return;
        _gl.DeleteFramebuffer(stored.Frame);
        _gl.DeleteRenderbuffer(stored.Depth);
    }

    /// <summary>
    /// Reads four bytes a pixel, beginning with the bottom row, so 100 by 50 pixels need 20,000
    /// bytes. Only 0 or a target makes sense here: other textures have framebuffer 0, which would
    /// read the window.
    /// </summary>
    void IGpu.Read(int texture, PixelArea area, Span<byte> pixels)
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, texture == 0 ? 0 : _textures[texture].Frame);
        _gl.ReadPixels(area.X, area.Y, (uint)area.Width, (uint)area.Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    void IGpu.BeginFrame()
    {
        // Asking now and then is enough, because a driver that was reset answers so for ever.
        if (_frame++ % 60 == 0 && _gl.GetError() == GLEnum.ContextLost)
            throw new StartException("The game needs its graphics driver all the time, and the system has reset it. Please start the game again.");
        DrawCalls = 0;
        // Clears the whole window, so parts that no camera covers do not keep an older picture.
        ClearWindow();
    }

    /// <summary>
    /// Draws one camera's list into an area of a target. The list carries its own GlBuffers, made
    /// at its first draw with batches and reused afterwards.
    /// </summary>
    void IGpu.Draw(DrawList list, in Matrix4x4 view, int target, PixelArea area, Color? background)
    {
        Aim(target, area);
        Clear(background);
        // An empty list has still cleared its area by now, which a camera with nothing to show
        // needs.
        if (list.Batches.IsEmpty)
            return;
        (list.Buffers as GlBuffers ?? (GlBuffers)(list.Buffers = new GlBuffers(_gl))).Bind(list);
        _gl.Enable(EnableCap.DepthTest);
        _gl.Enable(EnableCap.Blend);
        foreach (ref readonly var batch in list.Batches)
            Draw(list, batch, view);
        // The last batch may have been a mask, which switches colours off. Pass sets neither the
        // colour mask nor the stencil test, so both are put back here.
        _gl.ColorMask(true, true, true, true);
        _gl.Disable(EnableCap.StencilTest);
    }

    /// <summary>
    /// Runs one pass of a shader over an area, with another texture as its input. Without a shader
    /// it copies, and without a blend the result replaces what was there.
    /// </summary>
    void IGpu.Pass(int from, Vector2 size, int target, PixelArea area, Shader? shader, int pass, MaterialProperties? properties, Blend? blend)
    {
        Aim(target, area);
        _gl.Disable(EnableCap.DepthTest);
        if (blend is { } mode)
        {
            _gl.Enable(EnableCap.Blend);
            Mix(mode);
        }
        else
        {
            _gl.Disable(EnableCap.Blend);
        }
        var program = GlProgram.Of(_gl, shader ?? Shader.Copy, _isSoftware).Pass(pass);
        program.Use(properties);
        program.SetPicture(from, size);
        _gl.BindVertexArray(_nothing);
        _gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        DrawCalls++;
    }

    /// <summary>Fills a part of the window with the middle of a picture, whose rows run from the top. It needs no shader of ours.</summary>
    public void Cover(PixelArea area, ReadOnlySpan<byte> pixels, int width, int height)
    {
        // This also binds the window as the place to draw to and lifts the scissor, which would
        // otherwise cut the blit below.
        ClearWindow();
        var (texture, frame) = (_gl.GenTexture(), _gl.GenFramebuffer());
        _gl.BindTexture(TextureTarget.Texture2D, texture);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        // Rows are read without gaps, so this relies on the unpack row length still being 0, as it
        // is before the first Write.
        _gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        _gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        // The smaller ratio fills the area and crops the rest evenly. A picture of 2000 by 1000 in
        // an area of 800 by 800 has the ratios 2.5 and 1.25; with 1.25 it shows 1000 by 1000
        // pixels, from x 500 and y 0.
        var scale = MathF.Min((float)width / area.Width, (float)height / area.Height);
        var (x, y) = ((int)MathF.Round((width - area.Width * scale) / 2), (int)MathF.Round((height - area.Height * scale) / 2));
        // The target's top and bottom are swapped, because the picture's rows run down while the
        // window's y runs up.
        _gl.BlitFramebuffer(x, y, width - x, height - y, area.X, area.Y + area.Height, area.X + area.Width, area.Y, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        _gl.DeleteFramebuffer(frame);
        _gl.DeleteTexture(texture);
    }

    public void Dispose() => _gl.Dispose();

    /// <summary>
    /// Scissor and colour mask also limit a clear, so both are opened first.
    /// </summary>
    private void ClearWindow()
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        _gl.Disable(EnableCap.ScissorTest);
        _gl.ColorMask(true, true, true, true);
        _gl.ClearColor(0.16f, 0.09f, 0.14f, 1);
        _gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <summary>
    /// Gives the texture a framebuffer with depth and stencil, so that cameras can draw into it
    /// with masks. New memory has undefined contents, so the colours are cleared to transparent.
    /// The new framebuffer stays bound, and later drawing has to aim again.
    /// </summary>
    private Stored MakeTarget(uint texture, int width, int height)
    {
        var (frame, depth) = (_gl.GenFramebuffer(), _gl.GenRenderbuffer());
        _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        _gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        _gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, depth);
        _gl.Disable(EnableCap.ScissorTest);
        _gl.ColorMask(true, true, true, true);
        _gl.ClearColor(0, 0, 0, 0);
        _gl.Clear(ClearBufferMask.ColorBufferBit);
        return new(TextureKind.Target, frame, depth);
    }

    /// <summary>
    /// The viewport places the drawing but does not limit a clear. The scissor does, so cameras
    /// that share a target clear only their own area.
    /// </summary>
    private void Aim(int target, PixelArea area)
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, target == 0 ? 0 : _textures[target].Frame);
        _gl.Viewport(area.X, area.Y, (uint)area.Width, (uint)area.Height);
        _gl.Enable(EnableCap.ScissorTest);
        _gl.Scissor(area.X, area.Y, (uint)area.Width, (uint)area.Height);
    }

    /// <summary>
    /// Clears depth and stencil each time, so masks count only within one Draw. Without a
    /// background the colours stay, and the list is drawn over them.
    /// </summary>
    private void Clear(Color? background)
    {
        // The last batch usually leaves depth writing off, and then the depth would not be
        // cleared.
        _gl.DepthMask(true);
        var what = ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        if (background is { } color)
        {
            // Premultiplied like all colours here: red 1 with alpha 0.5 is stored as 0.5.
            _gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
            what |= ClearBufferMask.ColorBufferBit;
        }
        _gl.Clear(what);
    }

    private void Draw(DrawList list, in Batch batch, in Matrix4x4 view)
    {
        // Masks leave no colour. They only mark the stencil or the depth for the batches after
        // them.
        var isMask = batch.Step is DrawStep.SpriteMasks or DrawStep.DepthMasks;
        _gl.ColorMask(!isMask, !isMask, !isMask, !isMask);
        // Only masks write depth, and everything else tests it.
        _gl.DepthMask(batch.Step == DrawStep.DepthMasks);
        Stencil(batch);
        Mix(batch.Blend);

        var program = GlProgram.Of(_gl, batch.Step == DrawStep.SpriteMasks ? Shader.Mask : batch.Shader, _isSoftware).Surface;
        program.Use(batch.Properties);
        program.SetView(view);
        if (_isSoftware)
            DrawTextureByTexture(list, batch, program);
        else
            DrawAtOnce(list, batch, program);
        // Counts batches, so a batch drawn texture by texture counts once, however many calls it
        // took.
        DrawCalls++;
    }

    /// <summary>
    /// Binds each texture of the batch to its own unit and draws everything in one call. The slot
    /// in each vertex tells the shader which texture and stretch to use.
    /// </summary>
    private void DrawAtOnce(DrawList list, in Batch batch, GlProgram program)
    {
        Span<Vector2> stretches = stackalloc Vector2[DrawList.Slots];
        for (var slot = 0; slot < batch.TextureCount; slot++)
        {
            var texture = list.Textures[batch.FirstTexture + slot];
            _gl.ActiveTexture(TextureUnit.Texture0 + slot);
            _gl.BindTexture(TextureTarget.Texture2D, (uint)texture.Handle);
            stretches[slot] = texture.Stretch;
        }
        // The other methods bind textures without choosing a unit, so unit 0 must be active again.
        _gl.ActiveTexture(TextureUnit.Texture0);
        program.SetStretches(stretches);
        DrawTriangles(batch.FirstIndex, batch.IndexCount);
    }

    /// <summary>
    /// Splits the batch into runs of neighbouring triangles with the same texture. Triangles with
    /// the slots 0, 0, 1, 0 become three calls of 6, 3 and 3 indices. The two runs of slot 0 are
    /// not joined, because blending depends on the order.
    /// </summary>
    private void DrawTextureByTexture(DrawList list, in Batch batch, GlProgram program)
    {
        var end = batch.FirstIndex + batch.IndexCount;
        for (int first = batch.FirstIndex, next = first; first < end; first = next)
        {
            // The first vertex of a triangle speaks for all three, so next moves in steps of 3.
            var slot = SlotAt(first);
            while (next < end && SlotAt(next) == slot)
                next += 3;
            var texture = list.Textures[batch.FirstTexture + slot];
            _gl.BindTexture(TextureTarget.Texture2D, (uint)texture.Handle);
            program.SetStretches([texture.Stretch]);
            DrawTriangles(first, next - first);
        }

        // Only the remainder is the slot: with eight slots, a value of 11 means slot 3.
        int SlotAt(int index) => (int)list.Vertices[list.Indices[index]].Slot % DrawList.Slots;
    }

    /// <summary>
    /// OpenGL wants the start in bytes within the bound index buffer, so index 6 begins at byte 24.
    /// </summary>
    private void DrawTriangles(int firstIndex, int count) =>
        _gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(firstIndex * sizeof(int)));

    /// <summary>
    /// Sprite masks write 1 into the stencil, which Clear has set to 0. Later batches draw only
    /// where there is a 1, only where there is none, or without a test.
    /// </summary>
    private void Stencil(in Batch batch)
    {
        if (batch.Step == DrawStep.SpriteMasks)
        {
            _gl.Enable(EnableCap.StencilTest);
            _gl.StencilFunc(StencilFunction.Always, 1, 255);
            // The second Replace is for pixels that fail the depth test, so a sprite mask also
            // counts where something hides it.
            _gl.StencilOp(StencilOp.Keep, StencilOp.Replace, StencilOp.Replace);
        }
        else if (batch.Masking == SpriteMasking.None)
        {
            _gl.Disable(EnableCap.StencilTest);
        }
        else
        {
            _gl.Enable(EnableCap.StencilTest);
            _gl.StencilFunc(batch.Masking == SpriteMasking.InsideMask ? StencilFunction.Equal : StencilFunction.Notequal, 1, 255);
            _gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Keep);
        }
    }

    // All colours are premultiplied. Surfaces that brighten have no alpha and need no blending of their own.
    private void Mix(Blend blend)
    {
        // The new colour is multiplied by the first factor, the one below by the second, and both
        // are added. With an opaque 0.5 over 0.4, Multiply gives 0.2, Screen gives 0.7, Erase
        // gives 0 and the usual blend gives 0.5. With alpha 0 the usual blend adds them to 0.9,
        // which is how surfaces brighten.
        var (source, below) = blend switch
        {
            Blend.Multiply => (BlendingFactor.DstColor, BlendingFactor.OneMinusSrcAlpha),
            Blend.Screen => (BlendingFactor.One, BlendingFactor.OneMinusSrcColor),
            Blend.Erase => (BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha),
            _ => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
        };
        _gl.BlendFunc(source, below);
    }
}
