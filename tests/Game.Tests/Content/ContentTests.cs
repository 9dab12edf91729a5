using HoardQuest.Backend;
using HoardQuest.Backend.Tuning;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Content;

public sealed class ContentTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new object of this class for every test, so neither the game nor the lists
    /// carry anything over.
    /// </summary>
    private readonly HeadlessGame _game = new();
    private readonly TestContent _content = new();
    private readonly TestVillage _village = new();

    public ContentTests()
    {
        var container = _game.Container;
        container.Bind<IContentSystem>().FromInstance(_content);
        container.Bind<IVillageModel>().FromInstance(_village);
        // The position is the level, counted from 0: Default is village-1, Farmer village-2,
        // Greece village-3, Maya village-4 and China village-5. Level 5 uses Farmer again, and
        // Egypt1 at level 6 has no content. The expected names in the tests rest on this order.
        container.Bind<ISettingsRepository>().FromInstance(
            new TestSettings("Default", "Farmer", "Greece", "Maya", "China", "Farmer", "Egypt1"));
        container.Bind<IRESTService>().FromInstance(new TestRest());
        container.Bind<TutorialSettings>().FromInstance(new TutorialSettings());
        container.Bind<AddressablesExt>();
        container.Bind<IAddressableAtlases>().To<AddressableAtlases>();
        container.Bind<ILevelSkins>().To<LevelSkins>();
        container.Bind<AddressablesBundlesRepository>();
    }

    private IAddressableAtlases Atlases => _game.Container.Resolve<IAddressableAtlases>();

    /// <summary>
    /// Everything in the log above or beside Info, oldest first, so a test that compares the whole
    /// list also proves that nothing else was complained about.
    /// </summary>
    private IEnumerable<string> Complaints => _game.Systems.Log.Recent.Where(line => line.Level != LogLevel.Info).Select(line => line.Text);

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The bar parts what the level itself needs from what is fetched afterwards. At level 3 that
    /// is village-4, then village-5 and village-2 for levels 4 and 5. Village-1 is cleared, but
    /// village-2 stays because level 5 needs it again. At level 5 nothing is fetched for level 6,
    /// which has no content, and the villages of levels 3 and 4 are still kept.
    /// </summary>
    [Theory]
    [InlineData(0, "slot village-1 | slot village-2 slot village-3 guide", "")]
    [InlineData(3, "slot village-4 | slot village-5 slot village-2 guide", "village-1")]
    [InlineData(5, "slot village-2 | guide", "village-1 village-3")]
    public void Level_comes_first_and_the_next_ones_follow(int level, string downloaded, string cleared)
    {
        _village.Level = level;
        // Holds back the village of the level itself, which is level + 1 except at level 5, where
        // Farmer's village-2 returns. While it waits, the next villages must not be asked for.
        _content.Slow.Add("village-" + (level == 5 ? 2 : level + 1));
        var preloader = _game.Container.Create<AddressableAssetsPreloader>();
        preloader.PreDownload();
        _game.Run(1);
        string[] phases = downloaded.Split(" | ");
        Assert.Equal(phases[0].Split(' '), _content.Downloaded);
        Assert.False(preloader.DownloadTask.IsCompleted);

        // Slow is emptied first, so that the second phase runs through, and Downloaded too, so
        // that it then lists this phase alone.
        _content.Slow.Clear();
        _content.Downloaded.Clear();
        _content.Finish(phases[0].Split(' ')[1]);
        Assert.True(_game.Await(preloader.DownloadTask));
        Assert.Equal(phases[1].Split(' '), _content.Downloaded);
        Assert.Equal(cleared.Split(' ', StringSplitOptions.RemoveEmptyEntries), _content.Cleared);
        // Only says something at level 0, where village-1 is the village just fetched. The other
        // rows pass by their level.
        Assert.True(Atlases.IsRegistered("village-1") || level > 0);
    }

    [Fact]
    public void Level_that_can_not_be_had_looks_like_the_first()
    {
        _village.Level = 2;
        // Village-3 is the look of level 2. Without it the preloader falls back to village-1 and
        // still reports success.
        _content.Missing.Add("village-3");
        Assert.True(_game.Await(_game.Container.Create<AddressableAssetsPreloader>().PreDownload()));
        Assert.Contains("village-1", _content.Downloaded);

        // Now the fallback is missing as well, and both steps answer false instead of throwing.
        _content.Missing.Add("village-1");
        Assert.False(_game.Await(_game.Container.Create<AddressableAssetsPreloader>().PreDownload()));
        Assert.False(_game.Await(_game.Container.Create<AddressableAssetsPreloader>().LoadInMemory()));

        _content.Missing.Clear();
        Assert.True(_game.Await(_game.Container.Create<AddressableAssetsPreloader>().LoadInMemory()));

        // Far beyond the seven levels of the settings. That is an error in the data and not
        // missing content, so it throws.
        _village.Level = 90;
        Assert.Throws<InvalidOperationException>(() => _game.Await(_game.Container.Create<AddressableAssetsPreloader>().PreDownload()));
    }

    /// <summary>
    /// In the first row level 6 is Egypt1, which has no content, and the first skin steps in. In
    /// the second row the first skin is Egypt1 itself, so the search goes on to Farmer, which is
    /// village-2.
    /// </summary>
    [Theory]
    [InlineData(6, "Default", "village-1")]
    [InlineData(0, "Egypt1", "village-2")]
    public void Village_that_nobody_has_drawn_looks_like_the_first_that_somebody_has(int level, string firstSkin, string look)
    {
        _village.Level = level;
        // The constructor has already bound settings, so they are taken out before others go in,
        // and before the preloader is made.
        _game.Container.Unbind<ISettingsRepository>();
        _game.Container.Bind<ISettingsRepository>().FromInstance(
            new TestSettings(firstSkin, "Farmer", "Greece", "Maya", "China", "Farmer", "Egypt1"));
        var preloader = _game.Container.Create<AddressableAssetsPreloader>();
        Assert.True(_game.Await(preloader.PreDownload()) && _game.Await(preloader.LoadInMemory()));
        Assert.Contains(look, _content.Downloaded);
    }

    [Fact]
    public void Progress_is_that_of_all_parts_of_the_level()
    {
        _content.Slow.UnionWith(["slot", "village-1"]);
        var preloader = _game.Container.Create<AddressableAssetsPreloader>();
        preloader.PreDownload();
        _content.Progress("slot", 0.6f);
        _content.Progress("village-1", 0.9f);
        // (0.6 + 0.9) / 3 = 0.5: the mean is taken over three parts, and the one that has reported
        // nothing counts as 0.
        Assert.Equal(0.5f, preloader.DownloadProgress.CurrentValue, 0.001f);
    }

    [Fact]
    public void Skin_without_content_is_named()
    {
        // Level 6 is Egypt1. Each part has to answer false and leave its complaints in the log, in
        // the order of these calls: two for the village, one for the slot, two for the bundle and
        // two for the startup bundle.
        Assert.False(_game.Await(_game.Container.Create<PreloadableVillageAsset>().PreDownload(6)));
        Assert.False(_game.Await(_game.Container.Create<PreloadableSlotAsset>().PreDownload(6)));
        Assert.False(_game.Await(_game.Container.Create<PreloadableAdditionalBundle>().PreDownload(6)));
        Assert.False(_game.Await(_game.Container.Create<PreloadableAdditionalStartupBundle>().PreDownload("songs")));
        Assert.Equal(
            [
                "[ScriptableVillageSettings]: Village Egypt1 NOT found!",
                "Egypt1 not found in Village Settings.",
                "6 not found in Slot Machine Settings.",
                "[AddressablesBundlesRepository]: Assets Egypt1 NOT found!",
                "6 not found in Addressables Bundles Repository.",
                "[AddressablesBundlesRepository]: Assets songs NOT found!",
                "songs not found in Addressables Bundles Repository.",
            ],
            Complaints);
    }

    [Fact]
    public void Bundle_of_a_skin_is_found_by_its_name()
    {
        var bundle = new AddressablesBundleData("extras", [], []);
        LevelBundleData level = new(HouseSkin.Default, [bundle], _game.Systems.Log);
        Assert.True(level.TryGetBundlesByName("extras", out var found));
        Assert.Same(bundle, found);
        Assert.False(level.TryGetBundlesByName("songs", out _));
        Assert.Equal(["[LevelBundleData]: Data songs NOT found!"], Complaints);
    }

    [Fact]
    public void Bundle_is_there_when_each_piece_is()
    {
        var shared = new AssetReference("b");
        // The piece b is named twice, as an asset and as the atlas B, through two different
        // references. It must be downloaded once, so pieces are told apart by their key and not by
        // the object.
        var bundle = new AddressablesBundleData("extras", [new("a"), shared], [new("B", new("b")), new("C", new("c"))]);
        // Replaces the repository from the constructor. It must be done before the preloader is
        // created.
        _game.Container.Unbind<AddressablesBundlesRepository>();
        _game.Container.Bind<AddressablesBundlesRepository>().FromInstance(
            new(_game.Systems.Log, [new LevelBundleData(HouseSkin.Default, [bundle], _game.Systems.Log)], []));
        _content.Slow.Add("c");
        var preloader = _game.Container.Create<PreloadableAdditionalBundle>();
        preloader.PreDownload(0);
        Assert.Equal(["a", "b", "c"], _content.Downloaded);
        _content.Progress("c", 0.6f);
        // 0.6 / 3 = 0.2: three pieces share the progress, and a and b add nothing to it here.
        Assert.Equal(0.2f, preloader.DownloadProgress.CurrentValue, 0.001f);
        // Atlases are registered when the whole bundle is through, so B has to wait for c although
        // its own piece isn't held back.
        Assert.False(Atlases.IsRegistered("B"));

        // A piece that fails turns the result to false, but the atlases are registered even then,
        // C included.
        _content.Finish("c", isThere: false);
        Assert.False(_game.Await(preloader.DownloadTask));
        Assert.True(Atlases.IsRegistered("B") && Atlases.IsRegistered("C"));
    }

    [Fact]
    public void Atlas_is_handed_over_as_soon_as_somebody_knows_it()
    {
        List<string?> given = [];
        void Ask(string name) => _ = Atlases.RequestAtlas(name, atlas => given.Add(atlas?.Name));
        Ask("Guide");
        Ask("TutorialGuide");
        // TutorialGuide is known from the tutorial settings and comes at once. Guide is known to
        // nobody yet, so its request stays open.
        Assert.Equal(["guide"], given);

        _game.Run(2.5);
        Atlases.AddSpriteAtlasAsset("Guide", new("first"));
        // The name is already taken, so the first atlas is the one that is handed over.
        Atlases.AddSpriteAtlasAsset("Guide", new("second"));
        // An open request isn't answered at the moment the atlas is added: nothing has come 2.9
        // seconds after the asking, and at 3.1 it is there. That fits a look once a second.
        _game.Run(0.4);
        Assert.Single(given);
        _game.Run(0.2);
        Assert.Equal(["guide", "first"], given);

        Ask("nobody");
        // Long enough for the request to be given up, which leaves one complaint.
        _game.Run(31.5);
        Assert.Equal(["[AddressableAtlases]: Requested sprite atlas: nobody has been NOT found!"], Complaints);
        ((IDisposable)Atlases).Dispose();
        Atlases.AddSpriteAtlasAsset("nobody", new("late"));
        _game.Run(2);
        // Still two: neither giving up nor the atlas that came after Dispose has called the asker
        // of "nobody".
        Assert.Equal(2, given.Count);

        Assert.False(Atlases.TryGetAssetReferenceForSpriteAtlas("sale", out _));
        // The complaint names the player and the class before the atlas. Whatever follows in the
        // line is left open.
        Assert.StartsWith(
            "[UID: player-9][HoardQuest.Game.Content.AddressableAtlases] Required sprite atlas \"sale\" has NOT been found!",
            Complaints.Last(),
            StringComparison.Ordinal);
    }

    [Fact]
    public void Content_is_loaded_once_unless_that_failed()
    {
        var addressables = _game.Container.Resolve<AddressablesExt>();
        _content.Missing.Add("village-1");
        Assert.Null(_game.Await(addressables.LoadAssetAsyncExt(new("village-1"))));
        _content.Missing.Clear();
        var first = _game.Await(addressables.LoadAssetAsyncExt(new("village-1")));
        Assert.NotNull(first);
        Assert.Same(first, _game.Await(addressables.LoadAssetAsyncExt(new("village-1"))));
        // Two loads for three calls: the failure isn't remembered, so the second call tries again,
        // and the third gets the object that the second has brought.
        Assert.Equal(["village-1", "village-1"], _content.Loaded);
    }

    [Fact]
    public void The_game_can_draw_and_name_every_village_of_the_server()
    {
        var levels = TuningFiles.Load(new ServerOptions { DataFolder = "" }.TuningFolder).Settings<VillageSettings>().levelSettings;
        // Compares names and order, since the place in either list is what ties a skin to its
        // level. A skin added to one side alone breaks this test.
        Assert.Equal(levels.Select(static level => level.skin), LevelSkins.All.Select(static skin => skin.ToString()));

        LocalService texts = new(_game.Systems.Preferences, _game.Systems.Log, _game.Systems.ContentFolder);
        var villages = new ScriptableVillageSettings(_game.Systems.Log).Villages;
        var buildings = villages.SelectMany(static village => Enum.GetValues<HouseBonus>().Select(village.Describe));
        // A text counts as missing when the service gives back the key itself. This is asked for
        // the name of each village and for the name and description of each of its buildings.
        Assert.All(
            villages.Select(static village => village.Name)
                .Concat(buildings.SelectMany(static building => (TextKey[])[building.Name, building.Description])),
            text => Assert.NotEqual(text.Key, texts.Get(text.Key)));
    }

    [Fact]
    public void Every_skin_of_the_game_has_its_content_with_it()
    {
        var packaged = _game.Container.Create<PackagedContent>();
        var skins = _game.Container.Resolve<ILevelSkins>();
        foreach (var skin in LevelSkins.All)
        {
            Assert.NotNull(_game.Await(packaged.Load(skins.GetVillage(skin)!.SkinAsset)));
        }

        var startup = _game.Container.Resolve<AddressablesBundlesRepository>().StartupBundleMap.Values.SelectMany(bundle => bundle.Assets);
        var tutorial = new TutorialSettings().AtlasAssets.Select(atlas => atlas.Reference);
        // The test loads nothing but the villages by itself, so the startup bundles and the
        // tutorial's atlases have to be in memory without a request of their own.
        Assert.All(startup.Concat(tutorial), asset => Assert.True(packaged.IsLoaded(asset)));
        // A name that isn't packaged is answered with false and doesn't throw.
        Assert.False(_game.Await(packaged.Download(new("village-0"), _ => { })));
    }
}
