/*
 * Sets up the library at install: it puts the manager into the context, registers both windows,
 * and adds the panel key that opens the list. GameQuestsManager must be in the context before.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;
using SparkVale.TownMap.Panels;

namespace SparkVale.Game.Library;

/// <summary>The library opens from the panel of Philippa's house, once that is awake.</summary>
public sealed class LibraryFeature : IFeature
{
    public void Install(Main game)
    {
        var library = Context.Current.Add(new LibraryManager(Context.Current.Get<GameQuestsManager>()));
        DialogsManager.Register(LibraryWindow.WindowName, () => new LibraryWindow(library));
        DialogsManager.Register<LibraryScrollWindow>(LibraryScrollWindow.WindowName);
        // Null means no key; a house at level 0 or without a current level gets none.
        PanelKey.Add(thing => thing is not { Identifier: "b_library", CurrentLevel.Level: > 0 } ? null : new("library", on =>
            on.ThingKey(0, 0, cap => cap.Put("book", 0, 0, size: 0.68f), DialogsManager.Show<LibraryWindow>).ToolTipText = "ui_library_title"));
    }
}
