using Engine;

// The build calls this for every program that is published: where the drawings lie, and where their compiled form goes.
if (args is not [var drawings, var output])
{
    Console.Error.WriteLine("PicturePacking DRAWINGS OUTPUT");
    return 1;
}

if (Directory.Exists(output))
    Directory.Delete(output, recursive: true);
Parallel.ForEach(Directory.EnumerateFiles(drawings, "*.svg", SearchOption.AllDirectories), drawing =>
{
    var compiled = Path.Combine(output, Path.GetRelativePath(drawings, drawing));
    Directory.CreateDirectory(Path.GetDirectoryName(compiled)!);
    File.WriteAllBytes(compiled, PictureFile.Compile(File.ReadAllBytes(drawing)));
});
return 0;
