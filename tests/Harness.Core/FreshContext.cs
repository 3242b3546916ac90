using SparkVale.Foundation;

namespace SparkVale.Harness;

/// <summary>The start-up of whatever needs less than a scene.</summary>
public static class FreshContext
{
    /// <summary>Gives this thread a new context with nothing but what is passed here.</summary>
    public static Context Begin(ErrorLog? errors = null, IFiles? files = null)
    {
        var context = Context.Current = new Context();
        if (errors != null) context.Add(errors.Log);
        if (files != null) context.Add(files);
        return context;
    }
}
