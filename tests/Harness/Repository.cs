namespace SparkVale.Harness;

public static class Repository
{
    /// <summary>A place in the checkout; in the program's own folder, if it was built elsewhere.</summary>
    public static string Path(string relative)
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder != null && !File.Exists(System.IO.Path.Combine(folder.FullName, "SparkVale.slnx"))) folder = folder.Parent;
        return System.IO.Path.Combine(folder?.FullName ?? AppContext.BaseDirectory, relative);
    }
}
