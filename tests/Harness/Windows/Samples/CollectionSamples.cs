/*
 * Shows the collections window and the window of a single letter, each with variants that walk
 * through the answers or letters. The samples change the player's real collections through the
 * shared manager, so they need a running game with a current collection.
 */
using SparkVale.Engine;
using SparkVale.Game.Collections;
using SparkVale.Quests;

namespace SparkVale.Harness;

sealed class CollectionSamples : IWindowSamples
{
    static GameCollectionsManager Collections => GameQuestsSingleton.Instance.GameCollectionsManager;

    public IEnumerable<WindowSample> Samples =>
    [
        new(CollectionsWindow.WindowName, "ready", _ => Open(letters: 4)) { Variants = _ => EachAnswer() },
        new(CollectionsWindow.WindowName, "answered", _ =>
        {
            // Assembled before the window is shown, so that it opens with the first answer already
            // made.
            Collections.AssembleCompositeItem(Collections.CurrentCollectionCompositeItems[0]);
            Open(letters: 4);
        }),
        new(CollectionItemInfoWindow.WindowName, "", _ => Read(Collections.CurrentCollectionSingleItems[0]))
        {
            Variants = _ => Collections.CurrentCollectionSingleItems.Select(Read),
        },
    ];

    static void Open(int letters)
    {
        // Take gives fewer letters if the collection is smaller.
        foreach (var letter in Collections.CurrentCollectionSingleItems.Take(letters)) Collections.RevealNewCollectionItem(letter.Id);
        DialogsManager.Show<CollectionsWindow>();
    }

    /// <summary>
    /// Select is lazy: each answer is selected only when the caller asks for the next ID, so the
    /// window can be looked at between two of them.
    /// </summary>
    static IEnumerable<string> EachAnswer() => Collections.CurrentCollectionCompositeItems.Select(answer =>
    {
        DialogsManager.Show<CollectionsWindow>();
        DialogsManager.Get<CollectionsWindow>().SelectCompositeItemByDescription(answer);
        return answer.Id;
    });

    /// <summary>
    /// Serves as the sample's opening, where the ID is dropped, and as its variants, where the ID
    /// names each one.
    /// </summary>
    static string Read(CollectionItemDescription letter)
    {
        DialogsManager.Get<CollectionItemInfoWindow>().Init(letter);
        DialogsManager.Show<CollectionItemInfoWindow>();
        return letter.Id;
    }
}
