using Engine;

// The build runs this for every program that is published, with the folder of the drawings and the one for their compiled form. With "icon" it writes
// the file that shows the program on the desktop.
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
