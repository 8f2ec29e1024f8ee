/*
 * Checks that client and server fit together: each message that one side names has a handler on
 * the other, and each handler mark stands where it is looked for. Most of this is read from the
 * assemblies, by reflection for the marks and from the metadata for which messages and generic
 * calls the compiled code names. The other tests run the client and watch the hub deliver
 * messages, raise happenings, and turn error codes and broadcasts into text. How much has to be
 * started differs: StartClient for the client's handlers, StartConnected where the server is
 * asked, EnterWorld where a player is needed.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Runtime.CompilerServices;
using com.proto;

namespace Kel.Tests;

public sealed class HubTests : ClientTest
{
    /// <summary>
    /// DeclaredOnly lists a method at the type that declares it, not again at each type that
    /// inherits it.
    /// </summary>
    private const BindingFlags Declared =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static MsgManager Hub => MsgManager.Instance;

    [Fact]
    public void The_client_takes_all_that_the_server_says_and_no_message_has_two_handlers()
    {
        StartClient();
        // A message that two owners take, or one owner twice, would appear twice in this sequence.
        Assert.Distinct(Hub.HandlerOwners.SelectMany(MessageHandlerAttribute.MessagesOf));
        Assert.Empty(MessagesNamedIn(typeof(LocalServer.Player).Assembly, "Res").Except(TakenByClient()));
    }

    [Fact]
    public void The_server_handles_every_request_of_the_client_but_those_whose_builders_have_no_caller()
    {
        StartConnected();
        // An instance is made of each request merely to read its Id, which is what the server
        // looks handlers up by.
        IEnumerable<Type> unhandled = MessagesNamedIn(typeof(MsgManager).Assembly, "Req")
            .Where(type => !Server.Handles(((IMessage)Activator.CreateInstance(type)!).Id));

        Assert.Equal([typeof(ReqChangeMainModelMessage), typeof(ReqDeliverMessage)], unhandled);
    }

    /// <summary>Anywhere else the mark would do nothing, silently.</summary>
    [Fact]
    public void A_marked_method_stands_where_such_marks_are_looked_for()
    {
        StartClient();
        Type[] hubs = [.. Hub.HandlerOwners.Select(owner => owner.GetType())];
        // For a mark that is none of these, homes is null, and null == false is not true, so the
        // method is passed over. A method is reported when its type neither is nor derives from
        // one of the homes.
        Assert.Empty(
            from type in typeof(MsgManager).Assembly.GetTypes().Concat(typeof(LocalServer.GameServer).Assembly.GetTypes())
            from method in type.GetMethods(Declared)
            from mark in method.GetCustomAttributes()
            let homes = mark switch
            {
                MessageHandlerAttribute => [.. hubs, typeof(ClientFeature), typeof(HearingComponent)],
                HearsAttribute => [typeof(HearingComponent)],
                ClearsAttribute => [typeof(MsgManager), typeof(GameObjectManager), typeof(DataManager), typeof(ClientFeature)],
                OpensLinkAttribute => [typeof(UIManager)],
                OnAttribute or KeyedAttribute or LocalServer.HandlesAttribute or LocalServer.ConsoleCommandAttribute
                    or LocalServer.RanksAttribute =>
                    [.. hubs, typeof(ClientFeature), typeof(HearingComponent), typeof(LocalServer.Feature)],
                _ => (Type[]?)null,
            }
            where homes?.Any(home => home.IsAssignableFrom(type)) == false
            select $"{type.Name}.{method.Name}");
    }

    /// <summary>Otherwise it would show only when the window opens.</summary>
    [Fact]
    public void What_a_window_hears_fits_the_marked_method()
    {
        StartClient();
        foreach (Type type in typeof(MsgManager).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(HearingComponent))))
        {
            if (type.IsAbstract || type.ContainsGenericParameters) continue;

            // No constructor runs, since only the type and its marks matter here. There is nothing
            // to assert: the test fails if one of the registrations throws.
            object window = RuntimeHelpers.GetUninitializedObject(type);
            Hub.AddListener(window);
            MessageHandlerAttribute.RegisterAll(window);
            HearsAttribute.AddAll(window);
        }
    }

    [Fact]
    public void A_window_that_opens_again_while_something_is_told_still_hears_it()
    {
        StartClient();
        Doorman window = new SceneObject("Doorman").Add<Doorman>();
        window.Open();
        Hub.Raise(new Knocked());
        Hub.Raise(new Knocked());
        // Two knocks must count exactly two: fewer would mean that reopening lost the listener
        // during the round, more that it was added twice.
        Assert.Equal(2, window.Heard);
    }

    [Fact]
    public void No_handler_fails_on_an_empty_message_and_each_runs_once_after_a_return_to_the_login()
    {
        EnterWorld();
        LocalServer.Player player = Server.Get<LocalServer.RoleFeature>().Players[0];
        // These two would take the player out of the world, and the messages after them would no
        // longer meet the same state.
        Type[] leavingTheWorld = [typeof(ResKickoutPlayerMessage), typeof(ResEnterMapMessage)];
        foreach (Type message in Hub.HandlerOwners.SelectMany(MessageHandlerAttribute.MessagesOf).Except(leavingTheWorld))
        {
            player.Send((IMessage)Activator.CreateInstance(message)!);
        }

        Seconds(1);
        App.ReturnLogin(selectRole: false, sendLoginOutMsg: false, CallSdkLoginOut: false);
        // Setting the hub up a second time must not double its handlers. Code 21 becomes text
        // 830488, and a doubled handler would log that line twice.
        Hub.Init();
        player.Send(new ResSysErrorMsgMessage { errorCode = 21 });
        Frames();
        Assert.Single(Logged.Lines, line => line.Contains("errorCode=830488"));
    }

    /// <summary>
    /// Codes map in runs with a fixed distance: 1 and 6 both lie 830480 below their text. Codes
    /// outside the runs, such as 7 and 200, come back unchanged.
    /// </summary>
    [Theory]
    [InlineData(1, 830481)]
    [InlineData(6, 830486)]
    [InlineData(7, 7)]
    [InlineData(22, 830489)]
    [InlineData(104, 830494)]
    [InlineData(200, 200)]
    [InlineData(207, 830501)]
    [InlineData(404, 830506)]
    public void An_error_code_names_its_text(int code, int textId) =>
        Assert.Equal(textId, MsgManager.ErrorTextId(code));

    [Fact]
    public void A_broadcast_names_its_server_and_author_and_only_the_marquee_stays_out_of_the_chat()
    {
        StartClient();
        // This goes out before server 3 is added and chosen, so it is the case without a server
        // name.
        Broadcast(0);
        App.AddServer(new LoginServerInfo { Id = 3, Name = "渡口" });
        App.SetChoseServerInfo(App.GetServerInfo(3));
        foreach (int type in (int[])[1, 2, 3]) Broadcast(type);
        Seconds(0.2f);

        // Of four broadcasts, channel 5 holds two lines. The text is the title followed by the
        // content, whose %s takes the first parameter: "%s更了" with "三" gives "三更了".
        Assert.Equal(
            ["[Decade]:急报：三更了", "[渡口][Decade]:急报：三更了"],
            ChatManagerNew.Instance.GetCurChannel(5).Select(line => Markup.Strip(line.content)));

        static void Broadcast(int type) => Hub.ResBroadcastTipMessage(new ResBroadcastMessage
        {
            type = type,
            sourceServer = 3,
            notice = new Notice { author = "Decade", title = "急报：", content = "%s更了", @params = { "三" } },
        });
    }

    /// <summary>What some marked method takes, or a handler that code adds with <c>NetManager.On&lt;T&gt;</c>.</summary>
    private static IEnumerable<Type> TakenByClient()
    {
        Assembly client = typeof(MsgManager).Assembly;
        IEnumerable<Type> marked = client.GetTypes()
            .SelectMany(type => type.GetMethods(Declared))
            .Where(method => method.IsDefined(typeof(MessageHandlerAttribute)))
            .Select(MessageHandlerAttribute.MessageOf);

        // Reflection does not tell which generic methods the code calls, so the assembly file is
        // read. Its MethodSpec table has a row for each generic method with its type arguments,
        // numbered from 1. Calls count when they refer to a method of another assembly named On;
        // the declaring type is not compared.
        using var file = new PEReader(File.OpenRead(client.Location));
        MetadataReader metadata = file.GetMetadataReader();
        return
        [
            .. marked,
            .. from row in Enumerable.Range(1, metadata.GetTableRowCount(TableIndex.MethodSpec))
               let call = metadata.GetMethodSpecification(MetadataTokens.MethodSpecificationHandle(row))
               where call.Method.Kind == HandleKind.MemberReference
               let method = metadata.GetMemberReference((MemberReferenceHandle)call.Method)
               where metadata.GetString(method.Name) == nameof(kel.core.NetManager.On)
               select FirstTypeArgument(call) into name
               where name is not null
               select typeof(IMessage).Assembly.GetType($"{typeof(IMessage).Namespace}.{name}"),
        ];

        // Skips the header byte and the count of arguments, then reads the first argument.
        // On<ResPopMessage> gives "ResPopMessage". A type parameter, as in a call from within a
        // generic method, is no type handle and gives null.
        string? FirstTypeArgument(MethodSpecification call)
        {
            BlobReader signature = metadata.GetBlobReader(call.Signature);
            signature.ReadByte();
            signature.ReadCompressedInteger();
            return signature.ReadSignatureTypeCode() == SignatureTypeCode.TypeHandle
                && signature.ReadTypeHandle() is { Kind: HandleKind.TypeReference } type
                    ? metadata.GetString(metadata.GetTypeReference((TypeReferenceHandle)type).Name)
                    : null;
        }
    }

    /// <summary>
    /// A message counts as named when the assembly's table of referenced types holds its simple
    /// name, whether or not the code ever sends it. The kind is looked for after the last
    /// underscore, so a prefix such as Login_ does not hide it. The result is sorted by name, on
    /// which the expected list of unhandled requests relies.
    /// </summary>
    private static Type[] MessagesNamedIn(Assembly assembly, string kind)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        MetadataReader metadata = file.GetMetadataReader();
        HashSet<string> named = [.. metadata.TypeReferences.Select(type => metadata.GetString(metadata.GetTypeReference(type).Name))];
        return
        [
            .. from type in typeof(IMessage).Assembly.GetTypes()
               where type.IsAssignableTo(typeof(IMessage))
                   && named.Contains(type.Name)
                   && type.Name.Split('_')[^1].StartsWith(kind, StringComparison.Ordinal)
               orderby type.Name
               select type,
        ];
    }

    /// <summary>
    /// Private to these tests, so no listener of the client itself can take it.
    /// </summary>
    private sealed record Knocked : IHappening;

    private abstract class Listening : UIController
    {
        public int Heard { get; protected set; }

        protected override bool HearsWhileOpen => true;

        protected abstract void Hear(Knocked knocked);
    }

    /// <summary>
    /// OpenAgain comes first and reopens the window in the middle of the round, before Hear has had
    /// its turn. The mark for Hear stands on the override, as the abstract method in the base
    /// carries none.
    /// </summary>
    private sealed class Doorman : Listening
    {
        [On(Order.First)]
        private void OpenAgain(Knocked _) => Open();

        [On]
        protected override void Hear(Knocked _) => Heard++;
    }
}
