using Engine;

// The build calls this for every program that is published: where the drawings lie, and where their compiled form goes. And for
// the file that shows the program on a player's desk.
if (args is ["icon", var icon, var file])
{
    IconFile.Write(icon, file);
    return 0;
}
if (args is not [var drawings, var output])
{
    Console.Error.WriteLine("PicturePacking DRAWINGS OUTPUT, or PicturePacking icon DRAWING FILE.ico|FILE.icns");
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
