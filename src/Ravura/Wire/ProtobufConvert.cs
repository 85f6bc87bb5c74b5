using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using ProtoBuf;
using ProtoBuf.Meta;
using Ravura.Models.AsseManager;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;

namespace Ravura.Modules.Serialization;

/// <summary>
/// Writes and reads models as protobuf. The field numbers are declared nowhere: client and server both derive them from
/// the names of a record's properties.
/// </summary>
public static class ProtobufConvert
{
    private const int FIRST_FIELD_NUMBER = 10;
    private const int FIRST_SUBTYPE_NUMBER = 101;
    private const int FIXED_SUBTYPE_NUMBERS_START = 200;

    private static readonly Lock TypeRegistrationSyncRoot = new();
    private static readonly HashSet<Type> RegisteredTypes = [];
    private static readonly Type[] FirstRecords =
        [typeof(MyProfile), typeof(MetadataStartPack), typeof(DefaultUserAssets), typeof(WardrobeCategoriesForGender), typeof(CrewModel), typeof(Video)];
    private static readonly IComparer<string> Comparer = new RecordNameComparer();
    private static readonly RuntimeTypeModel Model = OpenModel();

    public static byte[] SerializeObject<T>(T input)
    {
        ArgumentNullException.ThrowIfNull(input);

        lock (TypeRegistrationSyncRoot)
        {
            if (input is IEnumerable elements and not string)
            {
                foreach (var element in elements) RegisterType(element.GetType());
            }

            RegisterType(input.GetType());
            foreach (var argument in input.GetType().GetGenericArguments()) RegisterType(argument);
        }

        using var buffer = new MemoryStream();
        Model.Serialize(buffer, input);
        return buffer.ToArray();
    }

    public static T DeserializeObject<T>(byte[] input, params Type[] extraTypes)
    {
        RegisterForReading<T>(extraTypes);
        return Model.Deserialize<T>(input.AsMemory());
    }

    public static T DeserializeObject<T>(Stream input, params Type[] extraTypes)
    {
        RegisterForReading<T>(extraTypes);
        return Model.Deserialize<T>(input);
    }

    /// <summary>Lays out a type and all types that it reaches; either all of them become known or none.</summary>
    public static void RegisterType(Type type)
    {
        ArgumentNullException.ThrowIfNull(type);

        lock (TypeRegistrationSyncRoot)
        {
            if (RegisteredTypes.Contains(type)) return;

            var registration = new Registration();
            registration.Include(type);
            registration.Complete();
        }
    }

    /// <summary>
    /// Lays out all records in the background, so that the first requests need not wait for it. Those of the asset manager
    /// travel as JSON and stay out.
    /// </summary>
    public static Task RegisterAllRecordsAsync() => Task.Run(() =>
    {
        foreach (var type in typeof(ProtobufConvert).Assembly.GetTypes().Where(IsRecord)) RegisterType(type);
    });

    /// <summary>
    /// Compiles in the background how the records of each start are read and written. The first request for them would else take
    /// much longer for that than for the reading itself.
    /// </summary>
    public static async Task CompileFirstRecordsAsync()
    {
        await RegisterAllRecordsAsync();
        var reached = new HashSet<Type>();
        foreach (var type in FirstRecords) Reach(type);
        await Parallel.ForEachAsync(reached, (type, _) =>
        {
            Model[type].CompileInPlace();
            return ValueTask.CompletedTask;
        });

        void Reach(Type type)
        {
            if (IsCollection(type, out var element)) Reach(element);
            else if (Model.IsDefined(type) && !type.IsEnum && reached.Add(type))
            {
                foreach (var field in Model[type].GetFields()) Reach(field.MemberType);
            }
        }
    }

    /// <summary>Threads that need new records wait for each other. On a busy machine that takes longer than the usual 5 seconds.</summary>
    private static RuntimeTypeModel OpenModel()
    {
        var model = RuntimeTypeModel.Default;
        model.MetadataTimeoutMilliseconds = 60_000;
        return model;
    }

    private static bool IsRecord(Type type) =>
        type is { IsClass: true, IsAbstract: false, IsNested: false, IsGenericTypeDefinition: false }
        && type.BaseType == typeof(object)
        && type.Namespace?.StartsWith("Ravura.Models", StringComparison.Ordinal) == true
        && type.Namespace != typeof(AccountBalance).Namespace;

    private static void RegisterForReading<T>(Type[] extraTypes)
    {
        lock (TypeRegistrationSyncRoot)
        {
            RegisterType(typeof(T));
            foreach (var type in extraTypes) RegisterType(type);
        }
    }

    private static bool IsCollection(Type type, [NotNullWhen(true)] out Type? elementType)
    {
        elementType = null;
        if (type == typeof(string)) return false;

        elementType = type.IsArray
            ? type.GetElementType()
            : FindGenericInterface(type, typeof(IDictionary<,>))?.GetGenericArguments()[1]
              ?? FindGenericInterface(type, typeof(IEnumerable<>))?.GetGenericArguments()[0];
        return elementType is not null;
    }

    private static Type? FindGenericInterface(Type type, Type definition) =>
        type.GetInterfaces().FirstOrDefault(i => i.IsGenericType && i.GetGenericTypeDefinition() == definition);

    private static bool IsSystemType(Type type) => type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true;

    private static bool IsDictionaryOfObjects(Type type) =>
        type.IsAssignableTo(typeof(IEnumerable))
        && type.GetInterfaces().Append(type).Any(i => i.IsGenericType
                                                   && i.GetGenericTypeDefinition() == typeof(IDictionary<,>)
                                                   && i.GetGenericArguments()[1] == typeof(object));

    private static PropertyInfo[] InFieldOrder(Type type) =>
    [
        .. type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(p => p.CanRead && p.CanWrite && !p.IsDefined(typeof(ProtoIgnoreAttribute), inherit: false))
            .Where(p => !IsDictionaryOfObjects(p.PropertyType))
            .OrderBy(PlaceOf)
            .ThenBy(p => p.Name, Comparer),
    ];

    /// <summary>Marked properties stand before or after the unmarked ones, by their order.</summary>
    private static (int Group, int Order) PlaceOf(PropertyInfo property)
    {
        // Asking whether a marker is there costs much less than reading it, and few properties have one.
        if (property.IsDefined(typeof(ProtoTopFieldAttribute), inherit: false))
        {
            return (0, property.GetCustomAttribute<ProtoTopFieldAttribute>()!.Order);
        }

        return property.IsDefined(typeof(ProtoNewFieldAttribute), inherit: false)
            ? (2, property.GetCustomAttribute<ProtoNewFieldAttribute>()!.Order)
            : (1, 0);
    }

    /// <summary>Numbers a property before all others.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    public class ProtoTopFieldAttribute(int order) : Attribute
    {
        public int Order { get; } = order;
    }

    /// <summary>
    /// Works out the layout of all new types first and changes the model last: the model never forgets a type, so one that
    /// stopped half way would silently drop fields for the rest of the run.
    /// </summary>
    private class Registration
    {
        private readonly HashSet<Type> _found = [];
        private readonly List<Action> _changes = [];

        public void Include(Type type)
        {
            if (type == typeof(object) || type.IsInterface) return;
            if (RegisteredTypes.Contains(type) || !_found.Add(type)) return;

            if (IsCollection(type, out var elementType))
            {
                Include(elementType);
            }
            else if (type.IsEnum)
            {
                _changes.Add(() => Model.Add(type, applyDefaultBehaviour: true));
            }
            else if (!IsSystemType(type) && !Model.IsDefined(type))
            {
                IncludeRecord(type);
            }
        }

        public void Complete()
        {
            foreach (var change in _changes) change();
            RegisteredTypes.UnionWith(_found);
        }

        private void IncludeRecord(Type type)
        {
            var fields = InFieldOrder(type);
            _changes.Add(() => Describe(type, fields));

            foreach (var field in fields) Include(field.PropertyType);

            var inheritors = type.GetCustomAttribute<ProtobufKnownInheritorsAttribute>()?.KnownInheritedTypes ?? [];
            foreach (var inheritor in inheritors.OrderByDescending(t => t.FullName!, Comparer)) Include(inheritor);

            if (!type.IsValueType && type.BaseType is { } baseType && baseType != typeof(object) && !IsSystemType(baseType))
            {
                IncludeInBase(type, baseType);
            }
        }

        private void IncludeInBase(Type type, Type baseType)
        {
            Include(baseType);
            if (RegisteredTypes.Contains(baseType)) EnsureCanChange(Model[baseType]);

            var fixedNumber = type.GetCustomAttribute<ProtobufInheritedFieldNumberAttribute>()?.FieldNumber;
            _changes.Add(() =>
            {
                var description = Model[baseType];
                var number = FIXED_SUBTYPE_NUMBERS_START + fixedNumber ?? FIRST_SUBTYPE_NUMBER + description.GetSubtypes().Length;
                description.AddSubType(number, type);
            });
        }

        private static void Describe(Type type, PropertyInfo[] fields)
        {
            var description = Model.Add(type, applyDefaultBehaviour: false);
            for (var i = 0; i < fields.Length; i++) description.AddField(FIRST_FIELD_NUMBER + i, fields[i].Name);
        }

        /// <summary>A record that was written or read before takes no further subtypes; setting any value tells so.</summary>
        private static void EnsureCanChange(MetaType description) => description.Name = description.Name;
    }
}
